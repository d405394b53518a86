/*
 * Holds the rules of Tic-Tac-Toe for two players, with the shared kit handling turns, endings and
 * common checks. A placement is checked by `checkCell` and carried out by `placeMark`, which
 * decides between a win, a draw and the next turn. `deriveFields` then recomputes the counts and
 * legal moves from the board; new games and saved states pass through it as well, so the board
 * remains the one source for those values.
 */
import { fields, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import {
  boardOf,
  LINE_DIRECTIONS,
  runFrom,
  type Spot,
  spotFields,
  withMark,
} from "@/runtime/grid/spots";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import { type Board, emptyCells, inBounds, isBoardFull, LINE_LENGTH, SIZE } from "./board";

export interface TicTacToeState extends GameState {
  /** The seat that plays X and moves first. */
  xSeat: 0 | 1;
  phase: "move" | "finished";
  board: Board;
  /**
   * Null until the first mark is placed.
   */
  lastMove: (Spot & { player: PlayerId }) | null;
  /** The winning line, sorted by row and column. */
  winningCells: Spot[];
  /**
   * The empty tuple type says that this game has no options to choose.
   */
  options: [];
  // Computed from the board after every change; stored values are never trusted.
  counts: Record<PlayerId, number>;
  xCount: number;
  oCount: number;
  emptyCount: number;
  legalMoves: Spot[];
}

/**
 * The `type` of a placing move. The phase has the same spelling but is a separate value.
 */
const PLACE_INTENT = "move";

const kit = createRulesKit<TicTacToeState>("tictactoe");

const rules: GameRules<TicTacToeState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    // The seat arithmetic with `xSeat` and `1 - xSeat` works for two seats and no other number.
    if (players.length !== 2) {
      throw new RangeError(`Tic-Tac-Toe needs exactly 2 players, got ${players.length}`);
    }
    // A roll of 1 or 2 becomes seat 0 or 1. After a 2, the second player has X and, through
    // `newState` below, the first turn.
    const xSeat = (random.rollDie(2) - 1) as 0 | 1;
    return deriveFields({
      ...kit.newState(players, players[xSeat] as PlayerId, "move"),
      xSeat,
      board: Array.from({ length: SIZE }, () => Array.from({ length: SIZE }, () => null)),
      lastMove: null,
      winningCells: [],
      options: [],
    });
  },

  ...kit.singleMove({
    type: PLACE_INTENT,
    check: checkCell,
    play: placeMark,
    derive: deriveFields,
  }),

  checkResult: kit.standardResult,

  // A player who cannot act now gets an empty list. Otherwise each empty cell becomes a complete
  // move, such as type "move", row 0, col 2, in the form that `checkCell` reads.
  legalActions: (state, playerId) =>
    kit.actsNow(state, playerId)
      ? emptyCells(state.board).map((spot) => ({ type: PLACE_INTENT, ...spot }))
      : [],

  currentActors: kit.actorFromTurn,

  readState,
};

export default rules;

/**
 * The bounds come first because `row` and `col` are unchecked input: 1.5, "2" or undefined must be
 * refused before they serve as indexes. `kit.illegal` throws, so the cast below is reached with
 * whole numbers from 0 to 4.
 */
function checkCell({ board }: TicTacToeState, { row, col }: GameMove): Spot {
  if (!inBounds(row, col)) kit.illegal("out_of_bounds");
  const spot = { row, col } as Spot;
  if (board[spot.row]?.[spot.col] !== null) kit.illegal("cell_occupied");
  return spot;
}

/**
 * Returns a new state and leaves the given one unchanged. The counts and legal moves in the result
 * are still those from before the move, so `deriveFields` has to run afterwards.
 */
function placeMark(state: TicTacToeState, player: PlayerId, spot: Spot): TicTacToeState {
  const board = withMark(state.board, spot.row, spot.col, player);
  const placed = kit.bumpMove({ ...cloneState(state), board, lastMove: { ...spot, player } });
  // Check for a line before checking for a draw: the last empty cell can complete one.
  const line = lineThrough(board, spot, player);
  if (line) return { ...kit.finish(placed, player, "connect"), winningCells: line };
  if (isBoardFull(board)) return kit.finish(placed, "draw", "draw");
  // The turn passes only if the mark has neither completed a line nor filled the board.
  return { ...placed, turn: kit.opponentOf(state, player) };
}

/** Returns the first complete line through the cell, or null. */
function lineThrough(board: Board, spot: Spot, player: PlayerId): Spot[] | null {
  // Walking both ways from the new mark finds a line wherever the mark falls in it: filling the
  // gap in XX.XX gives 1 + 2 + 2 = 5 cells. If one move completes two lines, the order of the
  // directions decides which is returned.
  for (const [down, right] of LINE_DIRECTIONS) {
    const line = [
      spot,
      ...runFrom(board, spot, [down, right], player),
      ...runFrom(board, spot, [-down, -right], player),
    ];
    // The placed cell stands first in the list until it is sorted. An anti-diagonal finished at
    // (3, 1) comes out as (0, 4), (1, 3), (2, 2), (3, 1).
    if (line.length >= LINE_LENGTH) return line.sort((a, b) => a.row - b.row || a.col - b.col);
  }
  return null;
}

/**
 * The fields that callers of `deriveFields` may leave out, because it fills them in.
 */
type Derived = "counts" | "xCount" | "oCount" | "emptyCount" | "legalMoves";

/**
 * Counts the whole board anew instead of adjusting old numbers. The spread of `state` comes first
 * in the result, so computed values replace stored ones: a saved `xCount` of 9 becomes 1 if a
 * single X is on the board.
 */
function deriveFields(state: Omit<TicTacToeState, Derived>): TicTacToeState {
  const { players, xSeat, board, phase, turn } = state;
  const marksOf = (player: PlayerId) => board.flat().filter((cell) => cell === player).length;
  const counts = Object.fromEntries(players.map((player) => [player, marksOf(player)]));
  const xCount = counts[players[xSeat] as PlayerId] as number;
  // `1 - xSeat` is the other seat: 0 gives 1, and 1 gives 0.
  const oCount = counts[players[1 - xSeat] as PlayerId] as number;
  return {
    ...state,
    counts,
    xCount,
    oCount,
    emptyCount: SIZE * SIZE - xCount - oCount,
    legalMoves: phase === "move" && turn !== null ? emptyCells(board) : [],
  };
}

/**
 * Returns null for any saved value that fails a check. The shared fields are read first, because
 * `ownFields` needs the list of players to judge the marks.
 */
function readState(raw: unknown): TicTacToeState | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["move"] });
  if (!saved || !ownFields(saved.players)(saved)) return null;
  const state = deriveFields(saved);
  // A full board with a player still to move offers no legal move, so such a game could never go
  // on.
  const stuck = state.phase === "move" && state.turn !== null && state.emptyCount === 0;
  return stuck ? null : state;
}

/** Checks the fields that aren't computed from the board. */
function ownFields(players: readonly PlayerId[]) {
  // Built from the saved game's own players, so in a game of 1 and 2 a mark or last move by player
  // 3 is refused.
  const isPlayer = oneOf(...players);
  const spot = spotFields(SIZE, SIZE);
  return fields({
    xSeat: oneOf(0, 1),
    board: boardOf(SIZE, SIZE, isPlayer),
    lastMove: nullOr(fields({ ...spot, player: isPlayer })),
    winningCells: listOf(fields(spot)),
    options: listOf(isCount, 0),
  });
}
