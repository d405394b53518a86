/*
 * Defines the rules of Othello as one object for the game runtime, with the shared turn and
 * refusal handling taken from a rules kit. A move is checked into a placement with its flips, then
 * played, and then the counts and legal moves are computed anew from the board. A loaded save
 * takes the same last step, so its stored counts and moves are replaced. States are not changed in
 * place: each step returns a new one.
 */
import { fields, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { boardOf, cellAt, isOnBoard, type Spot, spotFields } from "@/runtime/grid/spots";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  type Board,
  othelloDiscCount,
  othelloEmptyCount,
  othelloFlips,
  othelloHasMove,
  othelloLegalMoves,
  othelloPlace,
  type Placement,
  SIZE,
} from "./board";

export interface OthelloState extends GameState {
  /** The seat that plays black and moves first. */
  blackSeat: 0 | 1;
  phase: "move" | "finished";
  board: Board;
  lastMove: (Spot & { player: PlayerId }) | null;
  /** Discs flipped by the last move, direction by direction. */
  lastFlipped: Spot[];
  /** The player who was skipped after the last move because of having no legal move. */
  lastPass: { player: PlayerId } | null;
  options: [];
  // Computed from the board after every change; stored values are never trusted.
  counts: Record<PlayerId, number>;
  /**
   * The same numbers as in `counts`, but by colour. With players 7 and 9 and `blackSeat` 1,
   * `blackCount` equals `counts[9]`.
   */
  blackCount: number;
  whiteCount: number;
  emptyCount: number;
  legalMoves: Placement[];
}

/**
 * Used both for the moves that are accepted and for those offered by `legalActions`, so the two
 * can't drift apart. It is separate from the phase of the same name.
 */
const PLACE_INTENT = "move";

const kit = createRulesKit<OthelloState>("othello");

const rules: GameRules<OthelloState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2) {
      throw new RangeError(`Othello needs exactly 2 players, got ${players.length}`);
    }
    // The die gives 1 or 2, so subtracting 1 gives a seat, and `1 - blackSeat` is the other one.
    const blackSeat = (random.rollDie(2) - 1) as 0 | 1;
    const [black, white] = [players[blackSeat]!, players[1 - blackSeat]!];
    return deriveOthelloFields({
      ...kit.newState(players, black, "move"),
      blackSeat,
      board: openingBoard(black, white),
      lastMove: null,
      lastFlipped: [],
      lastPass: null,
      options: [],
    });
  },

  ...kit.singleMove({
    type: PLACE_INTENT,
    check: checkPlacement,
    play: playDisc,
    derive: deriveOthelloFields,
  }),

  checkResult: kit.standardResult,

  // Offers only the coordinates. The flips are left out because `checkPlacement` works them out
  // again when the move is played.
  legalActions: (state, playerId) =>
    kit.actsNow(state, playerId)
      ? othelloLegalMoves(state.board, playerId, kit.opponentOf(state, playerId)).map(
          ({ row, col }) => ({ type: PLACE_INTENT, row, col }),
        )
      : [],

  currentActors: kit.actorFromTurn,

  readState,
};

export default rules;

function openingBoard(black: PlayerId, white: PlayerId): Board {
  // `Array.from` builds a separate array for each row. One shared row would make every write below
  // show up in all eight.
  const board = Array.from({ length: SIZE }, () => Array<PlayerId | null>(SIZE).fill(null));
  board[3]![3] = white;
  board[3]![4] = black;
  board[4]![3] = black;
  board[4]![4] = white;
  return board;
}

/**
 * Turns an unchecked move into a placement or refuses it. `playDisc` relies on the flips found
 * here and doesn't check them again.
 */
function checkPlacement(state: OthelloState, { row, col }: GameMove, player: PlayerId): Placement {
  // The coordinates may be anything at this point, so this comes before they are used as indexes.
  // Text and fractions are refused as well.
  if (!isOnBoard(SIZE, SIZE, row, col)) kit.illegal("out_of_bounds");
  const spot = { row, col } as Spot;
  // `othelloFlips` returns nothing for a taken square too, so without this check the player would
  // be told `no_flips`.
  if (cellAt(state.board, spot.row, spot.col) !== null) kit.illegal("cell_occupied");
  const flipped = othelloFlips(state.board, spot, player, kit.opponentOf(state, player));
  return flipped.length > 0 ? { ...spot, flipped } : kit.illegal("no_flips");
}

function playDisc(state: OthelloState, player: PlayerId, placement: Placement): OthelloState {
  const { row, col, flipped } = placement;
  // The move is counted once here, before the next turn is decided, so a skipped opponent doesn't
  // count as a move. Clearing `lastPass` keeps an earlier skip from showing after this move.
  const placed = kit.bumpMove({
    ...cloneState(state),
    board: othelloPlace(state.board, placement, player),
    lastMove: { row, col, player },
    lastFlipped: flipped,
    lastPass: null,
  });
  return nextTurnOrEnd(placed, player);
}

/** Skips a player without a legal move. If neither player has one, the game ends. */
function nextTurnOrEnd(state: OthelloState, mover: PlayerId): OthelloState {
  const opponent = kit.opponentOf(state, mover);
  // The opponent is asked first. The mover goes on only if the opponent has no move, which is the
  // one case that sets `lastPass`.
  if (othelloHasMove(state.board, opponent, mover)) return { ...state, turn: opponent };
  if (othelloHasMove(state.board, mover, opponent)) {
    return { ...state, turn: mover, lastPass: { player: opponent } };
  }
  // The lead is seen from the mover: 3 discs against 5 gives -2, so the opponent wins.
  const lead = othelloDiscCount(state.board, mover) - othelloDiscCount(state.board, opponent);
  return kit.finish(state, lead === 0 ? "draw" : lead > 0 ? mover : opponent, "complete");
}

/**
 * A new computed field belongs in this list too, so that callers of `deriveOthelloFields` need not
 * supply it.
 */
type Derived = "counts" | "blackCount" | "whiteCount" | "emptyCount" | "legalMoves";

/**
 * Must run after each change of board, turn or phase, as the legal moves depend on all three. They
 * are empty once the game is finished or nobody is on turn.
 */
function deriveOthelloFields(state: Omit<OthelloState, Derived>): OthelloState {
  const { players, blackSeat, board, phase, turn } = state;
  const [black, white] = [players[blackSeat]!, players[1 - blackSeat]!];
  const blackCount = othelloDiscCount(board, black);
  const whiteCount = othelloDiscCount(board, white);
  return {
    ...state,
    counts: { [black]: blackCount, [white]: whiteCount },
    blackCount,
    whiteCount,
    emptyCount: othelloEmptyCount(board),
    legalMoves:
      phase === "move" && turn !== null
        ? othelloLegalMoves(board, turn, turn === black ? white : black)
        : [],
  };
}

function readState(raw: unknown): OthelloState | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["move"] });
  // The order matters: the own fields are checked against the players of this save, so the shared
  // part has to be read first. The board must also pass before anything is computed from it.
  if (!saved || !kit.turnFitsPhase(saved) || !ownFields(saved.players)(saved)) return null;
  const state = deriveOthelloFields(saved);
  // Players without a move are skipped, so a running game always has legal moves.
  return state.phase === "move" && state.legalMoves.length === 0 ? null : state;
}

/** Checks the fields that aren't computed from the board. */
function ownFields(players: readonly PlayerId[]) {
  // Only the two players of this save may own discs, so a disc of player 3 in a game between 1 and
  // 2 makes the save unreadable.
  const isPlayer = oneOf(...players);
  const spot = spotFields(SIZE, SIZE);
  return fields({
    blackSeat: oneOf(0, 1),
    board: boardOf(SIZE, SIZE, isPlayer),
    lastMove: nullOr(fields({ ...spot, player: isPlayer })),
    lastFlipped: listOf(fields(spot)),
    lastPass: nullOr(fields({ player: isPlayer })),
    options: listOf(isCount, 0),
  });
}
