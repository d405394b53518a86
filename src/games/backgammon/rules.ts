/*
 * Implements the rules of backgammon as functions that take a state and return a new one. A move
 * is first checked by the shared kit, then by `checkAction`, and only then applied by the helper
 * for its type. The phase runs from "roll" to "move" and back, with "double" in between while an
 * offer awaits its answer. Helpers that change the board, dice or phase end with `withDerived`,
 * because the legal moves kept in the state decide whether a turn goes on. Moves sent by a client
 * are only matched against that list and never applied as they come.
 */
import { integer } from "@/core/checks";
import type { RulesRandom } from "@/runtime/random";
import type { GameRules, TableOptions } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import { type GameMove, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import { type BackgammonMove, CHECKERS, diceToPlay, POINTS } from "./board";
import { withoutDie } from "./movegen";
import { readBackgammon } from "./savedState";
import {
  type BackgammonState,
  CUBE_CAP,
  type DicePair,
  MAX_OPENING_ROLLS,
  mayDouble,
  seatOfPlayer,
  WIN_FACTORS,
  type WinType,
  winTypeOf,
  withDerived,
} from "./state";

const kit = createRulesKit<BackgammonState>("backgammon");

const rules: GameRules<BackgammonState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, options, random) {
    if (players.length !== 2) {
      throw new RangeError(`Backgammon needs exactly 2 players, got ${players.length}`);
    }
    const openingRoll = rollOpening(random);
    // The first die belongs to the first seat and the second to the other. They always differ
    // here, so the comparison below needs no case for a tie.
    const [first, second] = openingRoll.rolls;
    return withDerived({
      ...kit.newState(players, players[first > second ? 0 : 1]!, "move"),
      openingRoll,
      dice: [first, second],
      remainingDice: [first, second],
      lastMove: null,
      lastRoll: null,
      winType: null,
      score: null,
      points: openingPoints(players),
      bar: zeroFor(players),
      borneOff: zeroFor(players),
      cube: { enabled: isCubeOn(options), value: 1, owner: null, pendingBy: null },
    });
  },

  // Returns normally if the move is allowed and throws otherwise. A truthy result of the kit's
  // guard means that no check of the backgammon rules is needed.
  validateMove(state, playerId, move) {
    if (!kit.guardTurnMove(state, playerId, move)) checkAction(state, playerId, move);
  },

  applyMove(state, playerId, move, random) {
    const type = kit.guardApplyOnTurn(state, playerId, move);
    // Must come before the turn check, because a player may also resign while the opponent is to
    // move.
    if (type === RESIGN_INTENT) return resign(state, playerId);
    if (state.turn !== playerId) kit.illegal("not_your_turn");
    // Repeats the checks of `validateMove`, so a caller that skips it can't reach the helpers with
    // an illegal action. The helpers themselves check nothing.
    checkAction(state, playerId, move);
    switch (type) {
      case "roll":
        return roll(state, playerId, random);
      case "move":
        return playChecker(state, playerId, allowedMove(state, move));
      case "double":
        return offerDouble(state, playerId);
      case "take":
        return takeDouble(state, playerId);
      // Only "drop" arrives here, since `checkAction` has refused unknown types. The player who
      // offered the double wins at the value before it.
      default:
        return endGame(state, state.cube.pendingBy!, "normal", "drop");
    }
  },

  checkResult: kit.standardResult,

  legalActions(state, playerId) {
    if (!kit.actsNow(state, playerId)) return [];
    if (state.phase === "double") return [{ type: "take" }, { type: "drop" }];
    if (state.phase === "move") {
      // Leaves out `hit`, which follows from the board and isn't needed to find the move again.
      return state.allowedMoves.map(({ from, to, die }) => ({ type: "move", from, to, die }));
    }
    return [{ type: "roll" }, ...(mayDouble(state, playerId) ? [{ type: "double" }] : [])];
  },

  currentActors: kit.actorFromTurn,

  readState: readBackgammon,
};

export default rules;

/**
 * Ties are rolled again. After `MAX_OPENING_ROLLS` ties the second die is changed, so that the
 * loop ends even with a broken random source.
 */
function rollOpening(random: RulesRandom): BackgammonState["openingRoll"] {
  // Keeps the tied rolls in order, so that they can be stored with the deciding one.
  const ties: DicePair[] = [];
  for (;;) {
    const [first, second] = [random.rollDie(), random.rollDie()];
    if (first !== second) return { rolls: [first, second], ties };
    ties.push([first, second]);
    if (ties.length === MAX_OPENING_ROLLS) {
      // Even dice go down and odd ones up, so the result stays between 1 and 6 and differs from
      // the first die: 4-4 becomes 4-3, and 5-5 becomes 5-6.
      return { rolls: [first, second % 2 === 0 ? second - 1 : second + 1], ties };
    }
  }
}

/** Checkers per point at the start, in each side's own numbering. */
const OPENING = { 24: 2, 13: 5, 8: 3, 6: 5 };

/**
 * Index i holds point i + 1 in the first player's numbering. The second player's point p is the
 * first player's 25 − p, at index 24 − p. For example, the second player's 6 is index 18, which is
 * point 19. The two setups never share a point.
 */
function openingPoints(players: readonly PlayerId[]): BackgammonState["points"] {
  const points: BackgammonState["points"] = Array.from({ length: POINTS }, () => ({
    owner: null,
    count: 0,
  }));
  for (const [point, count] of Object.entries(OPENING)) {
    points[Number(point) - 1] = { owner: players[0]!, count };
    points[POINTS - Number(point)] = { owner: players[1]!, count };
  }
  return points;
}

/**
 * Gives a new record on each call, so `bar` and `borneOff` are separate objects that can be
 * counted independently.
 */
const zeroFor = (players: readonly PlayerId[]) => Object.fromEntries(players.map((id) => [id, 0]));

/** Servers send the option in several forms: an empty list or record and the text "0" mean off. */
function isCubeOn({ cube }: TableOptions): boolean {
  // `typeof null` is "object" too, and `Object.keys` throws on null, so null is left to the test
  // below.
  if (typeof cube === "object" && cube !== null) return Object.keys(cube).length > 0;
  return !!cube && cube !== "0";
}

/**
 * Throws if the action doesn't fit the phase, the cube or the legal moves. It doesn't check whose
 * turn it is; callers do that first.
 */
function checkAction(state: BackgammonState, player: PlayerId, move: GameMove): void {
  switch (move.type) {
    case "roll":
      if (state.phase !== "roll") kit.illegal("already_rolled");
      return;
    case "move":
      if (state.phase !== "move") kit.illegal("must_roll_first");
      // Called only because it throws for a bad move; `applyMove` calls it again for the result.
      allowedMove(state, move);
      return;
    case "double":
      checkDouble(state, player);
      return;
    case "take":
    case "drop":
      if (state.phase !== "double") kit.illegal("no_double_pending");
      return;
    default:
      kit.illegal("unknown_move");
  }
}

/**
 * Accepts the same cases as `mayDouble` but names the reason. Keep the two in step, or the offered
 * actions and the accepted ones will differ. The order decides which reason is given when several
 * apply.
 */
function checkDouble({ cube, phase }: BackgammonState, player: PlayerId): void {
  if (!cube.enabled) kit.illegal("cube_disabled");
  if (phase !== "roll") kit.illegal("double_only_before_roll");
  if (cube.owner !== null && cube.owner !== player) kit.illegal("cube_not_yours");
  if (cube.value >= CUBE_CAP) kit.illegal("cube_maxed");
}

/**
 * Tells apart two failures: values that can't be a move at all, such as point 0 or 25, and a
 * proper move that isn't legal now. It returns the entry of the state's own list, with its
 * computed `hit`.
 */
function allowedMove({ allowedMoves }: BackgammonState, { from, to, die }: GameMove) {
  const isPoint = integer(1, POINTS);
  const isWellFormed =
    (from === "bar" || isPoint(from)) && (to === "off" || isPoint(to)) && Number.isInteger(die);
  if (!isWellFormed) kit.illegal("invalid_move");
  const found = allowedMoves.find(
    (allowed) => allowed.from === from && allowed.to === to && allowed.die === die,
  );
  return found ?? kit.illegal("illegal_move");
}

function roll(state: BackgammonState, player: PlayerId, random: RulesRandom): BackgammonState {
  const dice: DicePair = [random.rollDie(), random.rollDie()];
  // The new dice must be in the state before the legal moves are computed. A double gives four
  // dice to play, such as 4, 4, 4, 4.
  const rolled = withDerived({
    ...cloneState(state),
    dice,
    remainingDice: diceToPlay(dice),
    phase: "move",
  });
  // If nothing can be played, the turn ends within the same call, so a state in the "move" phase
  // always has a legal move.
  return rolled.allowedMoves.length > 0 ? rolled : endTurn(rolled, player, true);
}

function playChecker(
  before: BackgammonState,
  player: PlayerId,
  move: BackgammonMove,
): BackgammonState {
  // The board is changed in place below, which is only allowed on this copy.
  const state = cloneState(before);
  const { points, bar, borneOff } = state;
  const opponent = kit.opponentOf(state, player);
  if (move.from === "bar") {
    bar[player]! -= 1;
  } else {
    const from = points[move.from - 1]!;
    from.count -= 1;
    // An empty point has no owner. `readBackgammon` refuses a point where count and owner
    // disagree.
    if (from.count === 0) from.owner = null;
  }
  if (move.to === "off") {
    borneOff[player]! += 1;
  } else {
    const to = points[move.to - 1]!;
    if (move.hit) bar[opponent]! += 1;
    // After a hit the count starts again at 1, because the single checker that stood there is now
    // on the bar. Otherwise the player's own stack grows by one.
    points[move.to - 1] = { owner: player, count: move.hit ? 1 : to.count + 1 };
  }
  // Runs after the board has changed, since the legal moves for the other dice depend on it.
  const moved = withDerived({
    ...kit.bumpAction(state),
    remainingDice: withoutDie(state.remainingDice, move.die),
    lastMove: { move, seat: seatOfPlayer(state, player) },
  });
  // Comes before the test for remaining moves: the game is over even if dice are left.
  if (borneOff[player] === CHECKERS) {
    return endGame(moved, player, winTypeOf(moved, player), "borne_off");
  }
  // Ends the turn both when the dice are used up and when the rest can't be played. `noMove` is
  // false because a checker has moved.
  return moved.allowedMoves.length > 0 ? moved : endTurn(moved, player, false);
}

/**
 * Needs a state whose `dice` are still set, since they become `lastRoll` before the field is
 * cleared.
 */
function endTurn(state: BackgammonState, player: PlayerId, noMove: boolean): BackgammonState {
  return withDerived({
    ...state,
    dice: null,
    remainingDice: [],
    phase: "roll",
    turn: kit.opponentOf(state, player),
    moveNumber: state.moveNumber + 1,
    lastRoll: { dice: state.dice!, by: player, noMove },
  });
}

/**
 * Only hands the turn to the opponent and marks the offer; the value doesn't change yet. Board and
 * legal moves stay as they were, so nothing has to be derived again.
 */
function offerDouble(state: BackgammonState, player: PlayerId): BackgammonState {
  return {
    ...cloneState(state),
    phase: "double",
    turn: kit.opponentOf(state, player),
    cube: { ...state.cube, pendingBy: player },
  };
}

/** The player who accepts the double owns the cube; the player who doubled rolls. */
function takeDouble(state: BackgammonState, player: PlayerId): BackgammonState {
  // The opponent of the accepting player is the one who doubled. A cube at 2 becomes 4 here.
  return {
    ...cloneState(state),
    phase: "roll",
    turn: kit.opponentOf(state, player),
    cube: { ...state.cube, value: 2 * state.cube.value, owner: player, pendingBy: null },
  };
}

/**
 * Counts as a normal loss whatever the position is. An unanswered double isn't included in the
 * score.
 */
function resign(state: BackgammonState, player: PlayerId): BackgammonState {
  return endGame(state, kit.opponentOf(state, player), "normal", RESIGN_INTENT);
}

/**
 * The single way to finish a game. The score is cube value times factor, so a backgammon with the
 * cube at 2 gives 2 × 3 = 6. Leftover dice and a pending double are cleared, as `isConsistent`
 * demands of a finished game.
 */
function endGame(
  state: BackgammonState,
  winner: PlayerId,
  winType: WinType,
  endReason: string,
): BackgammonState {
  return withDerived({
    ...kit.finish(cloneState(state), winner, endReason),
    winType,
    score: state.cube.value * WIN_FACTORS[winType],
    remainingDice: [],
    cube: { ...state.cube, pendingBy: null },
  });
}
