/*
 * Defines checkers as a set of rules on top of the shared rules kit. A move is checked by
 * `requireMove`, which finds the matching legal move, then played by `playCheckersMove`, which
 * updates the board and passes the turn or ends the game. `deriveCheckers` then fills in the
 * counts and legal moves, as it also does for new and loaded games. Move generation itself lives
 * in the board module.
 */
import { fields, isFlag, listOf, nullOr, oneOf, where } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { boardOf, cellAt, type Spot, spotFields } from "@/runtime/grid/spots";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  applyCheckersMove,
  type Board,
  type CheckersMove,
  type Color,
  checkersMoves,
  countKings,
  countPieces,
  initialBoard,
  isDark,
  isKingPiece,
  isPiece,
  isSameSpot,
  NO_PROGRESS_LIMIT,
  otherColor,
  pieceColor,
  SIZE,
  stepMoves,
} from "./board";

export interface CheckersState extends GameState {
  /** The seat that plays red and moves first. */
  redSeat: 0 | 1;
  phase: "move" | "finished";
  board: Board;
  lastMove: LastMove | null;
  /** King moves in a row without a capture. */
  noProgress: number;
  options: [];
  // Derived after every change and on load; saved values are ignored.
  red: PlayerId;
  white: PlayerId;
  /**
   * Keyed by player id, while `redCount` and `whiteCount` hold the same numbers by colour.
   */
  counts: Record<PlayerId, number>;
  redCount: number;
  whiteCount: number;
  redKings: number;
  whiteKings: number;
  legalMoves: CheckersMove[];
  /** Every legal move is a capture. */
  mustCapture: boolean;
}

/**
 * Keeps the captured squares, which can no longer be worked out from the board after the move.
 */
export type LastMove = Omit<CheckersMove, "promotes"> & { promoted: boolean; player: PlayerId };

const MOVE_INTENT = "move";
const MAX_PIECES = 12;

const kit = createRulesKit<CheckersState>("checkers");

const rules: GameRules<CheckersState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2) {
      throw new RangeError(`Checkers needs exactly 2 players, got ${players.length}`);
    }
    // A roll of 1 or 2 becomes seat 0 or 1, so chance decides who plays red.
    const redSeat = (random.rollDie(2) - 1) as 0 | 1;
    return deriveCheckers({
      ...kit.newState(players, players[redSeat]!, "move"),
      redSeat,
      board: initialBoard(),
      lastMove: null,
      noProgress: 0,
      options: [],
    });
  },

  ...kit.singleMove({
    type: MOVE_INTENT,
    check: requireMove,
    play: playCheckersMove,
    derive: deriveCheckers,
  }),

  checkResult: kit.standardResult,

  // Actions leave out captures and promotion; `requireMove` finds them again from the squares.
  legalActions: (state, playerId) =>
    kit.actsNow(state, playerId)
      ? state.legalMoves.map(({ from, path }) => ({ type: MOVE_INTENT, from, path }))
      : [],

  currentActors: kit.actorFromTurn,

  readState,
};

export default rules;

function colorOfPlayer({ players, redSeat }: CheckersState, player: PlayerId): Color {
  return player === players[redSeat] ? "r" : "w";
}

/** Returns the matching legal move, or throws an error that explains the refusal. */
function requireMove(state: CheckersState, move: GameMove, player: PlayerId): CheckersMove {
  const { from, path } = move;
  // Comes first, because the code below uses these values as board coordinates.
  if (!isSquare(from) || !isPath(path)) return kit.illegal("bad_cell");
  const { board } = state;
  const color = colorOfPlayer(state, player);
  // The lengths must match too, or the first part of a chain would pass as the whole. The same
  // squares imply the same captures, so at most one legal move fits.
  const isMeant = (legal: CheckersMove) =>
    legal.path.length === path.length && beginsWith(legal, from, path);
  const moves = checkersMoves(board, color);
  const found = moves.find(isMeant);
  if (found) return found;

  // From here on the move is refused; the checks go from the plainest reason to the most general.
  const piece = cellAt(board, from.row, from.col);
  if (piece === null) return kit.illegal("no_piece");
  if (pieceColor(piece) !== color) return kit.illegal("not_your_piece");
  // For example, b2-d4 is refused here when the chain must go on to f6.
  if (moves.some((legal) => beginsWith(legal, from, path)))
    return kit.illegal("incomplete_capture");
  // `stepMoves` ignores mandatory captures, so a match means the step was barred only by a capture
  // elsewhere.
  const isStep = stepMoves(board, color).some(isMeant);
  return kit.illegal(isStep ? "must_capture" : "illegal_move");
}

/**
 * A given path longer than the legal one fails, because `move.path[index]` is then undefined.
 */
function beginsWith(move: CheckersMove, from: Spot, path: readonly Spot[]): boolean {
  return (
    isSameSpot(move.from, from) &&
    path.every((spot, index) => move.path[index] && isSameSpot(move.path[index], spot))
  );
}

const isSquare = fields(spotFields(SIZE, SIZE));
/**
 * At least one landing square, so code that reads `path[0]` has something to read.
 */
const isPath = listOf(isSquare, 1, Infinity);

function playCheckersMove(
  state: CheckersState,
  player: PlayerId,
  move: CheckersMove,
): CheckersState {
  const { from, path, captures, promotes } = move;
  // Read from the old board: a man crowned by this very move still counts as a man, so it resets
  // `noProgress`.
  const movedKing = isKingPiece(state.board[from.row]![from.col]!);
  const moved = kit.bumpMove({
    ...cloneState(state),
    board: applyCheckersMove(state.board, move),
    lastMove: { from, path, captures, promoted: promotes, player },
    noProgress: movedKing && captures.length === 0 ? state.noProgress + 1 : 0,
  });
  return nextTurnOrEnd(moved, player);
}

/**
 * Order decides the reason given: a side without pieces has no moves either, so `captured_all`
 * must come first, and both wins come before the draw.
 */
function nextTurnOrEnd(state: CheckersState, mover: PlayerId): CheckersState {
  const rival = otherColor(colorOfPlayer(state, mover));
  if (countPieces(state.board, rival) === 0) return kit.finish(state, mover, "captured_all");
  if (checkersMoves(state.board, rival).length === 0) return kit.finish(state, mover, "no_moves");
  if (state.noProgress >= NO_PROGRESS_LIMIT) return kit.finish(state, "draw", "no_progress");
  return { ...state, turn: kit.opponentOf(state, mover) };
}

type Derived =
  | "red"
  | "white"
  | "counts"
  | "redCount"
  | "whiteCount"
  | "redKings"
  | "whiteKings"
  | "legalMoves"
  | "mustCapture";

/**
 * The parameter type leaves out the derived fields, so the compiler rejects any attempt to read
 * them before they are set here.
 */
function deriveCheckers(state: Omit<CheckersState, Derived>): CheckersState {
  const { players, redSeat, board, phase, turn } = state;
  const [red, white] = [players[redSeat]!, players[1 - redSeat]!];
  const [redCount, whiteCount] = [countPieces(board, "r"), countPieces(board, "w")];
  // A finished game gets no legal moves, whatever is on the board.
  const isOpen = phase === "move" && turn !== null;
  const legalMoves = isOpen ? checkersMoves(board, turn === red ? "r" : "w") : [];
  // The first move is enough to tell whether capturing is mandatory: `checkersMoves` returns
  // either chains or steps, never a mix.
  return {
    ...state,
    red,
    white,
    counts: { [red]: redCount, [white]: whiteCount },
    redCount,
    whiteCount,
    redKings: countKings(board, "r"),
    whiteKings: countKings(board, "w"),
    legalMoves,
    mustCapture: (legalMoves[0]?.captures.length ?? 0) > 0,
  };
}

function readState(raw: unknown): CheckersState | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["move"] });
  if (!saved || !kit.turnFitsPhase(saved) || !ownFields(saved.players)(saved)) return null;
  // Needs a valid board and seat, so it runs after the field checks; it overwrites any derived
  // values in the save.
  const state = deriveCheckers(saved);
  const { redCount, whiteCount } = state;
  // Neither side can exceed its starting 12, since pieces are never added.
  if (Math.max(redCount, whiteCount) > MAX_PIECES) return null;
  // The rules would have ended such a game.
  const isStuck =
    Math.min(redCount, whiteCount, state.legalMoves.length) === 0 ||
    state.noProgress >= NO_PROGRESS_LIMIT;
  // Applies to open games only: a finished one has an empty `legalMoves` and would otherwise be
  // refused.
  return state.phase === "move" && isStuck ? null : state;
}

/** Fields that are not derived. */
function ownFields(players: readonly PlayerId[]) {
  // Beyond the type of each field, pieces must stand on dark squares and the last mover must be
  // one of the players in this save.
  return fields({
    redSeat: oneOf(0, 1),
    board: where(boardOf(SIZE, SIZE, isPiece), (board) =>
      board.every((cells, row) => cells.every((cell, col) => !cell || isDark({ row, col }))),
    ),
    lastMove: nullOr(
      fields({
        from: isSquare,
        path: isPath,
        captures: listOf(isSquare),
        promoted: isFlag,
        player: oneOf(...players),
      }),
    ),
    noProgress: isCount,
    options: listOf(isCount, 0),
  });
}
