/*
 * Implements the rules of Nine Men's Morris: it sets up a game, checks and applies moves, and
 * restores saved states. An applied move is narrowed by `readMove`, then `play` changes the board
 * through `closeMills` or `remove`. These either keep the turn with the same player or call
 * `endTurn`, which picks the next phase or finishes the game. The states passed along this path
 * still hold outdated computed fields, so `deriveMorris` has to run last, once board, hands, phase
 * and turn are final.
 */
import { either, fields, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import { type GameMove, type GameState, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  areHands,
  type Board,
  type Color,
  canFly,
  colorOf,
  countMen,
  emptyPoints,
  isBoard,
  isMill,
  isPoint,
  MEN_PER_PLAYER,
  MIN_MEN,
  type Mill,
  MORRIS_MILLS,
  MORRIS_NEIGHBOURS,
  manMoves,
  millsThrough,
  NO_PROGRESS_LIMIT,
  POINT_COUNT,
  type Point,
  removableMen,
  rivalColor,
  withMoved,
  withPlaced,
  withRemoved,
} from "./board";

/**
 * A turn that closes a mill takes two of these: first `place` or `move`, then a separate `remove`
 * by the same player.
 */
export type MorrisMove =
  | { type: "place"; point: Point }
  | { type: "move"; from: Point; to: Point }
  | { type: "remove"; point: Point };

export type Hands = Readonly<Record<Color, number>>;

export type MorrisLastMove = MorrisMove & {
  player: PlayerId;
  /** The mills closed by this move. */
  mills: Mill[];
};

export interface MorrisState extends GameState {
  /** The seat that plays white and moves first. */
  whiteSeat: 0 | 1;
  /** After closing a mill, the same player removes a man in the phase `removing`. */
  phase: "placing" | "moving" | "removing" | "finished";
  board: Board;
  /** Men not placed yet. */
  hands: Hands;
  lastMove: MorrisLastMove | null;
  /** Moves since the last placement, removal or mill. */
  noProgress: number;
  options: [];
  // Computed from the board after every change; stored values are never trusted.
  white: PlayerId;
  black: PlayerId;
  /**
   * Counts men on the board only; men in hand are not included.
   */
  whiteCount: number;
  blackCount: number;
  counts: Record<PlayerId, number>;
  flying: Record<Color, boolean>;
  mills: { line: Mill; color: Color }[];
  /**
   * The moves of the player on turn in the current phase; empty when `turn` is null.
   */
  legalMoves: MorrisMove[];
}

const kit = createRulesKit<MorrisState>("morris");

const rules: GameRules<MorrisState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2) {
      throw new RangeError(`Nine Men's Morris needs exactly 2 players, got ${players.length}`);
    }
    // A roll of 1 gives white to seat 0, a roll of 2 to seat 1. The state below starts with that
    // seat's player on turn.
    const whiteSeat = (random.rollDie(2) - 1) as 0 | 1;
    return deriveMorris({
      ...kit.newState(players, players[whiteSeat]!, "placing"),
      whiteSeat,
      board: Array(POINT_COUNT).fill(null),
      hands: { w: MEN_PER_PLAYER, b: MEN_PER_PLAYER },
      lastMove: null,
      noProgress: 0,
      options: [],
    });
  },

  // If the guard returns true, the move needs no further check. Otherwise `readMove` is called
  // only because it throws on an illegal move; its result is dropped.
  validateMove(state, playerId, move) {
    if (!kit.guardTurnMove(state, playerId, move)) readMove(state, playerId, move);
  },

  applyMove(state, playerId, move) {
    const type = kit.guardApplyOnTurn(state, playerId, move);
    // Resigning must be handled before `readMove`, which accepts only the three board moves and
    // would reject it as unknown.
    if (type === RESIGN_INTENT) {
      return deriveMorris(kit.finishByResign(cloneState(state), playerId));
    }
    return deriveMorris(play(cloneState(state), playerId, readMove(state, playerId, move)));
  },

  checkResult: kit.standardResult,
  // Returns the precomputed list, so it is only as current as the last `deriveMorris` call.
  // Resigning is not in it.
  legalActions: (state, playerId) => (kit.actsNow(state, playerId) ? state.legalMoves : []),
  currentActors: kit.actorFromTurn,
  readState,
};

export default rules;

/** Returns the move if it is legal, or throws with the reason. */
function readMove(state: MorrisState, player: PlayerId, move: GameMove): MorrisMove {
  const { type } = move;
  if (type !== "place" && type !== "move" && type !== "remove") return kit.illegal("unknown_move");
  const color = colorOf(state, player);
  // This phase is checked first because it overrides the others: a closed mill must be followed by
  // a removal, even if the player still has men in hand.
  if (state.phase === "removing") {
    return type === "remove" ? readRemoval(state, color, move) : kit.illegal("must_remove");
  }
  if (type === "remove") return kit.illegal("no_removal");
  // Rejects a mismatch in either direction: placing a man in the phase `moving`, and moving one in
  // the phase `placing`.
  if ((type === "place") !== (state.phase === "placing")) return kit.illegal("wrong_phase");
  return type === "place" ? readPlacement(state, move) : readManMove(state, color, move);
}

function readPlacement({ board }: MorrisState, { point }: GameMove): MorrisMove {
  // The fields of a `GameMove` are unchecked input, so the point must be validated before it is
  // used as an index.
  if (!isPoint(point)) return kit.illegal("bad_point");
  return board[point] === null ? { type: "place", point } : kit.illegal("point_taken");
}

function readManMove(
  { board, hands }: MorrisState,
  color: Color,
  { from, to }: GameMove,
): MorrisMove {
  if (!isPoint(from) || !isPoint(to)) return kit.illegal("bad_point");
  if (board[from] === null) return kit.illegal("no_piece");
  if (board[from] !== color) return kit.illegal("not_your_piece");
  if (board[to] !== null) return kit.illegal("point_taken");
  // Flying lifts only the need for neighbouring points. The target must be empty in either case,
  // which was checked above.
  const isReached = canFly(board, color, hands[color]) || MORRIS_NEIGHBOURS[from]!.includes(to);
  return isReached ? { type: "move", from, to } : kit.illegal("not_adjacent");
}

function readRemoval({ board }: MorrisState, color: Color, { point }: GameMove): MorrisMove {
  if (!isPoint(point)) return kit.illegal("bad_point");
  if (board[point] === null) return kit.illegal("no_piece");
  if (board[point] === color) return kit.illegal("remove_own");
  // Uses the same list as `morrisLegalMoves`, so validation and the offered removals can't
  // disagree.
  const isFree = removableMen(board, rivalColor(color)).includes(point);
  return isFree ? { type: "remove", point } : kit.illegal("in_mill");
}

function play(state: MorrisState, player: PlayerId, move: MorrisMove): MorrisState {
  const color = colorOf(state, player);
  const { board, hands } = state;
  switch (move.type) {
    case "place":
      // Board and hand change together: the man leaves the hand as it reaches the board, so the
      // player's total stays the same.
      return closeMills(state, player, move, {
        board: withPlaced(board, move.point, color),
        hands: { ...hands, [color]: hands[color] - 1 },
      });
    case "move":
      return closeMills(state, player, move, { board: withMoved(board, move.from, move.to) });
    case "remove":
      return remove(state, player, move);
  }
}

/**
 * Starts the phase `removing` if the move closed a mill. Closing two mills also removes only one
 * man.
 */
function closeMills(
  state: MorrisState,
  player: PlayerId,
  move: Exclude<MorrisMove, { type: "remove" }>,
  change: Partial<MorrisState>,
): MorrisState {
  const color = colorOf(state, player);
  // Both callers in `play` pass a board; the `Partial` type just doesn't show it.
  const board = change.board!;
  // A new mill must contain the point where the man landed, so only lines through that point are
  // checked.
  const mills = millsThrough(board, move.type === "place" ? move.point : move.to, color);
  const progressed = move.type === "place" || mills.length > 0;
  const moved = kit.bumpAction({
    ...state,
    ...change,
    lastMove: { ...move, player, mills },
    noProgress: progressed ? 0 : state.noProgress + 1,
  });
  // If the rival has no man on the board, there is nothing to take. The phase `removing` would
  // then have no legal move, so the turn ends instead.
  const canTake = mills.length > 0 && countMen(board, rivalColor(color)) > 0;
  // `turn` is left alone when a man can be taken, which keeps the same player on turn for the
  // removal.
  return canTake ? { ...moved, phase: "removing" } : endTurn(moved, player);
}

function remove(
  state: MorrisState,
  player: PlayerId,
  move: Extract<MorrisMove, { type: "remove" }>,
): MorrisState {
  const rival = rivalColor(colorOf(state, player));
  const board = withRemoved(state.board, move.point);
  const removed = kit.bumpAction({
    ...state,
    board,
    noProgress: 0,
    lastMove: { ...move, player, mills: [] },
  });
  // Men in hand can still be placed, so a low count on the board loses only once the rival's hand
  // is empty.
  const isReduced = state.hands[rival] === 0 && countMen(board, rival) < MIN_MEN;
  return isReduced ? kit.finish(removed, player, "reduced") : endTurn(removed, player);
}

/**
 * The order of the checks matters. A player with men in hand goes on placing, so being blocked
 * doesn't count yet. After that a blocked player loses, even if the same move also reaches the
 * limit for a draw.
 */
function endTurn(state: MorrisState, player: PlayerId): MorrisState {
  // Raised here and not when a mill closes, so a mill and its removal add one move number
  // together.
  const ended = { ...state, moveNumber: state.moveNumber + 1 };
  const { board, hands, noProgress } = ended;
  const next = kit.opponentOf(state, player);
  const color = colorOf(state, next);
  if (hands[color] > 0) return { ...ended, turn: next, phase: "placing" };
  // The hand is known to be empty here, hence the 0.
  if (manMoves(board, color, canFly(board, color, 0)).length === 0) {
    return kit.finish(ended, player, "no_moves");
  }
  if (noProgress >= NO_PROGRESS_LIMIT) return kit.finish(ended, "draw", "no_progress");
  return { ...ended, turn: next, phase: "moving" };
}

function morrisLegalMoves(
  { board, hands, phase }: Pick<MorrisState, "board" | "hands" | "phase">,
  color: Color,
): MorrisMove[] {
  switch (phase) {
    case "placing":
      return emptyPoints(board).map((point) => ({ type: "place", point }));
    case "moving":
      return manMoves(board, color, canFly(board, color, hands[color])).map((move) => ({
        type: "move",
        ...move,
      }));
    case "removing":
      return removableMen(board, rivalColor(color)).map((point) => ({ type: "remove", point }));
    case "finished":
      return [];
  }
}

type Derived =
  "white" | "black" | "whiteCount" | "blackCount" | "counts" | "flying" | "mills" | "legalMoves";

/**
 * Accepts a state without the computed fields, such as a new or saved one, as well as a full
 * state.
 */
function deriveMorris(state: Omit<MorrisState, Derived>): MorrisState {
  const { players, whiteSeat, board, hands, turn } = state;
  const [white, black] = [players[whiteSeat]!, players[1 - whiteSeat]!];
  const [whiteCount, blackCount] = [countMen(board, "w"), countMen(board, "b")];
  const millsOf = (color: Color) =>
    MORRIS_MILLS.filter((line) => isMill(board, line, color)).map((line) => ({ line, color }));
  // The computed fields follow the spread, so they replace any outdated values in `state`.
  return {
    ...state,
    white,
    black,
    whiteCount,
    blackCount,
    counts: { [white]: whiteCount, [black]: blackCount },
    flying: { w: canFly(board, "w", hands.w), b: canFly(board, "b", hands.b) },
    mills: [...millsOf("w"), ...millsOf("b")],
    legalMoves: turn === null ? [] : morrisLegalMoves(state, turn === white ? "w" : "b"),
  };
}

/**
 * Returns null for data that doesn't describe a playable or finished game. The field checks must
 * pass before `deriveMorris`, which indexes players and board without checking.
 */
function readState(raw: unknown): MorrisState | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["placing", "moving", "removing"] });
  if (!saved || !kit.turnFitsPhase(saved) || !ownFields(saved.players)(saved)) return null;
  const state = deriveMorris(saved);
  const { hands, whiteCount, blackCount, phase } = state;
  // Removals can lower a player's total of men in hand and on the board, but nothing raises it
  // above the starting number.
  if (Math.max(hands.w + whiteCount, hands.b + blackCount) > MEN_PER_PLAYER) return null;
  return phase === "finished" || canGoOn(state) ? state : null;
}

/** Checks the fields that aren't computed from the board. */
function ownFields(players: readonly PlayerId[]) {
  const move = { player: oneOf(...players), mills: listOf(listOf(isPoint, 3)) };
  return fields({
    whiteSeat: oneOf(0, 1),
    board: isBoard,
    hands: areHands,
    lastMove: nullOr(
      either(
        fields({ ...move, type: oneOf("place", "remove"), point: isPoint }),
        fields({ ...move, type: oneOf("move"), from: isPoint, to: isPoint }),
      ),
    ),
    noProgress: isCount,
    options: listOf(isCount, 0),
  });
}

/** A running game must have a legal move in its phase. */
function canGoOn({ phase, hands, white, turn, legalMoves, noProgress }: MorrisState): boolean {
  // If it isn't white's turn, black's hand is used; `canGoOn` is called for unfinished games only.
  const inHand = hands[turn === white ? "w" : "b"];
  // A removal can happen while men are still in hand, so it sets no condition on the hands.
  // Players place in turn from equal hands, so `moving` begins only when both are empty.
  const fits =
    phase === "removing" || (phase === "placing" ? inHand > 0 : hands.w === 0 && hands.b === 0);
  return fits && legalMoves.length > 0 && noProgress < NO_PROGRESS_LIMIT;
}
