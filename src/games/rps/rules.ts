/*
 * Implements a match of five rounds of simultaneous throws as functions from one state to the
 * next. A move is checked, applied to a clone and then passed through `withChosen`, which brings
 * the `chosen` flags up to date. The first throw of a round stays in `secret`; the second one
 * resolves the round, updates the scores and either opens the next round or finishes the match.
 * Views hide the rival's entry in `secret`, and the two readers validate raw data with the same
 * field checks but treat `chosen` differently.
 */
import { fields, integer, isFlag, listOf, nullOr, oneOf, optional, recordOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import {
  FINISHED_PHASE,
  type GameMove,
  type GameState,
  type PlayerId,
  RESIGN_INTENT,
} from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import { BEATS, isThrow, RPS_THROWS, type Throw } from "./throws";

export interface RoundRecord {
  round: number;
  choices: Record<PlayerId, Throw>;
  /** Null for a tie. */
  winner: PlayerId | null;
}

export interface RpsState extends GameState {
  phase: "choose" | "finished";
  round: number;
  totalRounds: number;
  /** Throws of the current round, not revealed yet. A view contains only the viewer's own. */
  secret: Partial<Record<PlayerId, Throw>>;
  /** Rounds won. */
  scores: Record<PlayerId, number>;
  rounds: RoundRecord[];
  /**
   * A separate copy of the newest entry in `rounds`, or null before the first reveal.
   */
  lastRound: RoundRecord | null;
  options: [];
  /**
   * Who has thrown in this round. Computed after every change; unlike `secret`, it is complete in
   * views.
   */
  chosen: Record<PlayerId, boolean>;
}

/**
 * All five rounds are played, even when the lead can no longer be caught up: 3:0 after round three
 * still leads to round four.
 */
export const RPS_ROUNDS = 5;
const CHOOSE_INTENT = "choose";

const kit = createRulesKit<RpsState>("rps");

const rules: GameRules<RpsState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players) {
    if (players.length !== 2) {
      throw new RangeError(`Rock Paper Scissors needs exactly 2 players, got ${players.length}`);
    }
    // `newState` doesn't supply `chosen`, so it is derived here from the empty `secret`, giving
    // false for both players.
    return withChosen({
      ...kit.newState(players, players[0]!, "choose"),
      round: 1,
      totalRounds: RPS_ROUNDS,
      secret: {},
      scores: Object.fromEntries(players.map((player) => [player, 0])),
      rounds: [],
      lastRound: null,
      options: [],
    });
  },

  validateMove(state, playerId, move) {
    checkMove(state, playerId, move);
  },

  applyMove(state, playerId, move) {
    const choice = checkMove(state, playerId, move);
    // The helpers below work on this clone, so the caller's state stays as it was.
    const next = cloneState(state);
    if (choice) return withChosen(applyChoice(next, playerId, choice));
    // Clearing `secret` keeps a pending throw hidden after a resignation, because the finished
    // state no longer contains it.
    return withChosen({ ...kit.finishByResign(next, playerId), secret: {} });
  },

  checkResult: kit.standardResult,

  // Lists throws only; resigning is accepted by `checkMove` but not offered here.
  legalActions: (state, playerId) =>
    currentActors(state).includes(playerId)
      ? RPS_THROWS.map((choice) => ({ type: CHOOSE_INTENT, choice }))
      : [],

  currentActors,

  forPlayer: (state, playerId) => hiddenView(state, playerId),
  forPublic: (state) => hiddenView(state, null),

  readState,
  readView,
};

export default rules;

/** Both players throw in any order, so everybody who hasn't thrown yet may act. */
function currentActors({ phase, players, secret }: RpsState): PlayerId[] {
  // Goes by `secret`, not by `turn`, so the player who isn't on turn may throw first. Needs a full
  // state: in a view the rival's throw is absent, and the rival would seem to be still choosing.
  return phase === FINISHED_PHASE ? [] : players.filter((player) => !secret[player]);
}

/** Returns the throw, or null for a resignation. */
function checkMove(state: RpsState, player: PlayerId, move: GameMove): Throw | null {
  const type = kit.guardApply(state, player, move);
  if (type === RESIGN_INTENT) return null;
  if (type !== CHOOSE_INTENT) kit.illegal("unknown_move");
  const { choice } = move;
  if (!isThrow(choice)) return kit.illegal("bad_choice");
  // A throw is final: a second one in the same round is refused, even if it is the same.
  return state.secret[player] ? kit.illegal("already_chosen") : choice;
}

function applyChoice(state: RpsState, player: PlayerId, choice: Throw): RpsState {
  const rival = kit.opponentOf(state, player);
  // Counts the move and stores the throw before the round is resolved, so the record below can
  // read both throws from `thrown`.
  const thrown = kit.bumpMove({ ...state, secret: { ...state.secret, [player]: choice } });
  // If the rival hasn't thrown, the round stays open and the turn passes to them.
  const answer = state.secret[rival];
  if (!answer) return { ...thrown, turn: rival };

  // Both players have thrown: reveal both throws at once.
  const winner = choice === answer ? null : BEATS[choice] === answer ? player : rival;
  // Uses the round number from before the advance, so the record names the round just played.
  const record: RoundRecord = {
    round: state.round,
    choices: Object.fromEntries(state.players.map((id) => [id, thrown.secret[id]!])),
    winner,
  };
  const scores = { ...state.scores };
  // A tie leaves the scores alone but still uses up one of the five rounds.
  if (winner !== null) scores[winner]! += 1;
  const resolved: RpsState = {
    ...thrown,
    scores,
    secret: {},
    rounds: [...state.rounds, record],
    lastRound: cloneState(record),
  };
  // The turn goes to the rival of whoever completed the round, that is, to the player who threw
  // first in it.
  if (state.round < RPS_ROUNDS) return { ...resolved, round: state.round + 1, turn: rival };
  // The sign of the lead decides: 3:2 gives 1 and `player` wins, 2:3 gives -1 and the rival wins,
  // 2:2 gives a draw.
  const lead = scores[player]! - scores[rival]!;
  return kit.finish(resolved, lead === 0 ? "draw" : lead > 0 ? player : rival, "rounds");
}

/**
 * Must run after each change to `secret`, or the flags and the throws would disagree.
 */
function withChosen(state: Omit<RpsState, "chosen">): RpsState {
  const chosen = state.players.map((player) => [player, state.secret[player] !== undefined]);
  return { ...state, chosen: Object.fromEntries(chosen) };
}

function hiddenView(state: RpsState, viewer: PlayerId | null): RpsState {
  // A null viewer is the public, who sees no throw at all. The `chosen` flags are kept, so others
  // can tell that a throw was made but not which one.
  const own = viewer === null ? undefined : state.secret[viewer];
  return { ...cloneState(state), secret: own ? { [viewer!]: own } : {} };
}

function readFields(raw: unknown) {
  const found = kit.readShared(raw, { seats: 2, phases: ["choose"], records: ["secret"] });
  // The shared fields come first because the own checks need the list of players that they yield.
  if (!found || !ownFields(found.players)(found)) return null;
  // A finished match must have an outcome and an open one must not; "draw" counts as an outcome.
  return (found.phase === FINISHED_PHASE) === (found.winner !== null) ? found : null;
}

function readView(raw: unknown): RpsState | null {
  const seen = readFields(raw);
  // A view lacks the rival's throw, so `chosen` can't be recomputed from it and has to be present
  // and valid.
  return seen && fields({ chosen: recordOf(seen.players, isFlag) })(seen) ? seen : null;
}

function readState(raw: unknown): RpsState | null {
  const saved = readFields(raw);
  if (!saved) return null;
  // Two throws in an open round can't occur in play, since the second one reveals both and empties
  // `secret`.
  const isOpen = saved.phase !== FINISHED_PHASE && Object.keys(saved.secret).length > 1;
  return isOpen ? null : withChosen(saved);
}

/** Checks everything except `chosen`, which is computed. */
function ownFields(players: readonly PlayerId[]) {
  const isRound = fields({
    round: isCount,
    choices: recordOf(players, isThrow),
    winner: nullOr(oneOf(...players)),
  });
  // The limits follow from the match length: a score or a list of rounds can't exceed five.
  return fields({
    round: integer(1, RPS_ROUNDS),
    totalRounds: oneOf(RPS_ROUNDS),
    secret: recordOf(players, optional(isThrow)),
    scores: recordOf(players, integer(0, RPS_ROUNDS)),
    rounds: listOf(isRound, 0, RPS_ROUNDS),
    lastRound: nullOr(isRound),
    options: listOf(isCount, 0),
  });
}
