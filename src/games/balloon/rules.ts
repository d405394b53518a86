/*
 * Runs a two-player match in which both secretly choose when to stop before a balloon bursts, and
 * the later stop that beats the burst wins the round. The first stop of a round waits in `secret`;
 * the second draws the burst, records the round and either starts the next one or ends the match.
 * Views hide the waiting stop from the rival and the public. A saved state is accepted only if
 * replaying its recorded rounds gives the same scores, counters and result.
 */
import { entriesOf, fields, integer, isFlag, listOf, nullOr, oneOf, recordOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { RulesRandom } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import type { LegalActionList } from "@/runtime/rules/legalActions";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import {
  FINISHED_PHASE,
  type GameState,
  type PlayerId,
  RESIGN_INTENT,
} from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import { isStopTick, LAST_TICK, SAFE_TICKS } from "./count";

export interface RoundRecord {
  stops: Record<PlayerId, number>;
  /** When the balloon burst. Stops at this tick or later are worth nothing. */
  burst: number;
  /** Null for a draw. */
  winner: PlayerId | null;
}

/**
 * In a full state, `chosen` is true for exactly the players with an entry in `secret`. Views break
 * that link on purpose: the rival sees the flag but not the tick.
 */
export interface BalloonState extends GameState {
  phase: "choose" | "finished";
  /**
   * Counts from 1 and names the round being played. When the match ends, it stays at the round in
   * which that happened.
   */
  round: number;
  /** The number of rounds won. */
  scores: Record<PlayerId, number>;
  chosen: Record<PlayerId, boolean>;
  /** The first player's stop, which the opponent mustn't know yet. */
  secret: Record<PlayerId, number>;
  rounds: RoundRecord[];
  options: [];
}

export const ROUNDS_TO_WIN = 3;
/**
 * Without draws a match is over by round five, so this limit is reached only after at least ten
 * drawn rounds.
 */
const LAST_ROUND = 15;

const kit = createRulesKit<BalloonState>("balloon");

const rules: GameRules<BalloonState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players) {
    const [one, other] = players;
    // Ids must be truthy and differ, because they are the keys of the records below.
    if (players.length !== 2 || !one || !other || one === other) {
      throw new RangeError("Expected two seats");
    }
    return {
      ...kit.newState(players, one, "choose"),
      round: 1,
      scores: { [one]: 0, [other]: 0 },
      chosen: { [one]: false, [other]: false },
      secret: {},
      rounds: [],
      options: [],
    };
  },

  validateMove(state, player, move) {
    const type = kit.guardApply(state, player, move);
    // Resigning returns before the `chosen` check, so a player who has already stopped can still
    // leave.
    if (type === RESIGN_INTENT) return;
    if (type !== "stop") kit.illegal("unknown_move");
    if (state.chosen[player]) kit.illegal("already_chosen");
    if (!isStopTick(move.tick)) kit.illegal("bad_stop");
  },

  applyMove(before, player, move, random) {
    rules.validateMove(before, player, move);
    const state = cloneState(before);
    if (move.type !== RESIGN_INTENT) return playStop(state, player, move.tick as number, random);
    // The waiting stop is dropped and both flags are cleared, since a finished state with anything
    // in `secret` is refused on reading.
    return kit.finishByResign({ ...state, ...unstopped(state) }, player);
  },

  checkResult: kit.standardResult,

  // `STOPS` is declared further down, which works because it is read when this is called, after
  // the module has loaded.
  legalActions: (state, player) => (rules.currentActors(state).includes(player) ? STOPS : []),

  // Both players may act at the start of a round, whatever `turn` says. After one stop, only the
  // other is left.
  currentActors: (state) =>
    kit.isFinished(state) ? [] : state.players.filter((player) => !state.chosen[player]),

  forPlayer(state, player) {
    const own = state.secret[player];
    // A player who hasn't stopped gets an empty `secret` even when the rival has, and learns of
    // that stop only through `chosen`.
    return { ...cloneState(state), secret: own === undefined ? {} : { [player]: own } };
  },

  forPublic: (state) => ({ ...cloneState(state), secret: {} }),

  readState,
  readView,
};

export default rules;

/**
 * Describes the 700 possible stops by arithmetic instead of a stored list. Indexes start at 0 and
 * ticks at 1, so index 0 is tick 1 and index 699 is tick 700; `at` and `indexOf` must stay inverse
 * to each other.
 */
const STOPS: LegalActionList = {
  kinds: { stop: LAST_TICK },
  at(type, index) {
    if (type !== "stop" || !isStopTick(index + 1)) throw new RangeError("Invalid stop");
    return { type, tick: index + 1 };
  },
  // The key count refuses a move that carries anything besides `type` and `tick`.
  indexOf: (move) =>
    move.type === "stop" && Object.keys(move).length === 2 && isStopTick(move.tick)
      ? move.tick - 1
      : null,
};

const unstopped = ({ players: [one, other] }: BalloonState) => ({
  secret: {},
  chosen: { [one!]: false, [other!]: false },
});

function playStop(
  before: BalloonState,
  player: PlayerId,
  tick: number,
  random: RulesRandom,
): BalloonState {
  // The turn passes to the rival after each stop, so whoever stopped first in a round has the turn
  // when the next one opens.
  const rival = kit.opponentOf(before, player);
  const state = kit.bumpMove({ ...before, turn: rival });
  state.secret[player] = tick;
  state.chosen[player] = true;
  if (!state.chosen[rival]) return state;

  // Drawn only after both players have stopped, so that nobody can know it earlier.
  const burst = SAFE_TICKS + random.rollDie(LAST_TICK - SAFE_TICKS);
  const record = { stops: state.secret, burst };
  const winner = roundWinner(state.players, record);
  // The new round record keeps the `secret` object with both stops, while the state gets a fresh
  // empty one. Both stops thus become public once the round is settled.
  const settled: BalloonState = {
    ...state,
    ...unstopped(state),
    rounds: [...state.rounds, { ...record, winner }],
  };
  if (winner !== null) {
    // This writes into the existing `scores` object and relies on the copy that `applyMove` makes
    // first.
    settled.scores[winner]! += 1;
    if (settled.scores[winner] === ROUNDS_TO_WIN) return kit.finish(settled, winner, "three_wins");
  }
  // Checked after the third win, so a win that decides the match in round 15 still counts as
  // "three_wins".
  if (settled.round === LAST_ROUND) return kit.finish(settled, "draw", "limit");
  return { ...settled, round: settled.round + 1 };
}

/** The later stop wins, unless the balloon had burst by then. */
export function roundWinner(
  players: readonly PlayerId[],
  { stops, burst }: Pick<RoundRecord, "stops" | "burst">,
): PlayerId | null {
  // With a burst at 523, a stop at 522 is worth 522 and one at 523 is worth 0. Real stops start at
  // 1, so a worth of 0 always means too late.
  const worths = players.map((player) => (stops[player]! < burst ? stops[player]! : 0));
  // Covers two equal stops as well as two that both came too late.
  if (worths[0] === worths[1]) return null;
  return players[worths[0]! > worths[1]! ? 0 : 1]!;
}

/**
 * Checks shape and ranges only. It must accept a view whose `secret` has been emptied, so the
 * comparison with `chosen` is left to `readState`.
 */
function readView(raw: unknown): BalloonState | null {
  const seen = kit.readShared(raw, { seats: 2, phases: ["choose"], records: ["secret"] });
  return seen && ownFields(seen.players)(seen) ? seen : null;
}

/** Returns null for a state that no game can reach. */
function readState(raw: unknown): BalloonState | null {
  const state = readView(raw);
  if (!state) return null;
  const { players, rounds, chosen, scores, secret } = state;
  // Object keys are strings, so they are turned back into numbers before they are compared with
  // player ids.
  const stopped = Object.keys(secret);
  const tally = tallyOf(players, rounds);
  // At most one stop may be waiting, because the second one settles the round at once and empties
  // `secret`.
  const fits =
    tally !== null &&
    stopped.length <= 1 &&
    stopped.every((id) => players.includes(Number(id))) &&
    players.every((player) => scores[player] === tally[player]) &&
    players.every((player) => chosen[player] === Object.hasOwn(secret, player));
  return fits && fitsRounds(state, tally) ? state : null;
}

function ownFields(players: readonly PlayerId[]) {
  const isRound = fields({
    stops: recordOf(players, isStopTick),
    burst: integer(SAFE_TICKS + 1, LAST_TICK),
    winner: nullOr(oneOf(...players)),
  });
  return fields({
    round: integer(1, LAST_ROUND),
    scores: recordOf(players, integer(0, ROUNDS_TO_WIN)),
    chosen: recordOf(players, isFlag),
    secret: entriesOf(isStopTick),
    rounds: listOf(isRound, 0, LAST_ROUND),
    options: listOf(isCount, 0),
  });
}

/**
 * The number of rounds that each player has won. Null if the rounds can't have been played like
 * this.
 */
function tallyOf(
  players: readonly PlayerId[],
  rounds: readonly RoundRecord[],
): Record<PlayerId, number> | null {
  const tally = Object.fromEntries(players.map((player) => [player, 0]));
  for (const round of rounds) {
    const { winner } = round;
    // Looked up before the round is counted, so a third win is fine as the last entry, but any
    // round after it makes the list impossible.
    const isOver = Object.values(tally).includes(ROUNDS_TO_WIN);
    // The winner is worked out again from the stops and the burst, so a stored winner that
    // disagrees is refused.
    if (isOver || winner !== roundWinner(players, round)) return null;
    if (winner !== null) tally[winner]! += 1;
  }
  return tally;
}

/** Whether the turn, the counters and the result match the rounds. */
function fitsRounds(state: BalloonState, tally: Record<PlayerId, number>): boolean {
  const { players, phase, turn, winner, endReason, rounds, secret, round } = state;
  const { moveSeq, moveNumber, chosen } = state;
  const champion = players.find((player) => tally[player] === ROUNDS_TO_WIN) ?? null;
  const isSettled = champion !== null || rounds.length === LAST_ROUND;
  // Each settled round took two stops. Three rounds and one waiting stop make 7, and an open match
  // must then be at round 4 with `moveSeq` 7.
  const stops = 2 * rounds.length + Object.keys(secret).length;
  if (round !== rounds.length + (isSettled ? 0 : 1) || moveSeq !== moveNumber) return false;
  if (phase !== FINISHED_PHASE) {
    const isOpen = !isSettled && winner === null && endReason === null && moveSeq === stops;
    // The turn must belong to a player who can still stop in this round.
    return isOpen && turn !== null && !chosen[turn];
  }
  if (turn !== null || Object.keys(secret).length > 0) return false;
  // Once the rounds decide the match, the reason and winner must follow from them, so a
  // resignation is accepted only while the match was still open.
  if (isSettled) {
    const isEnd = champion === null ? endReason === "limit" : endReason === "three_wins";
    return isEnd && moveSeq === stops && winner === (champion ?? "draw");
  }
  // One of the players may have stopped already when the match was resigned.
  const isCounted = moveSeq === stops || moveSeq === stops + 1;
  return endReason === RESIGN_INTENT && players.includes(winner as PlayerId) && isCounted;
}
