import { type Check, entriesOf, fields, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { GameRules } from "@/runtime/rules/gameRules";
import { firstLegalAction } from "@/runtime/rules/legalActions";
import type { GameMove, GameResult, GameState, PlayerId } from "@/runtime/rules/state";
import { cloneState, publicView, viewFor } from "@/runtime/rules/views";
import { rankWithForfeits, resultWithForfeits } from "./forfeits";
import {
  actOnRecord,
  newTableRecord,
  readTableRecord,
  refusal,
  type SavedRecord,
  saveTableRecord,
  type TableAnswer,
  type TableEnvelope,
  type TableRecord,
  type TableSetup,
  turnOf,
} from "./tableRecord";
import { type ClockRules, type ClockStep, turnClockPolicy } from "./turnClock";

/** Several people on one device. The table applies the rules; its caller runs the turn clock. */
export interface LocalTable {
  readonly gameId: string;
  readonly key: string;
  readonly players: readonly PlayerId[];
  isFinished(): boolean;
  current(): LocalEnvelope;
  /** `ageMs`: time since the player acted. */
  play(seat: PlayerId, move: GameMove, ageMs?: number): TableAnswer<LocalEnvelope>;
  /** Call this when the seat's turn clock has run out. */
  timeout(seat: PlayerId): TimeoutOutcome;
  viewFor(seat: PlayerId): GameState;
  /** Removes everything from a player's view that spectators may not see. */
  conceal(state: GameState): GameState;
  /** The seat's first legal action, or null. */
  fallback(seat: PlayerId): GameMove | null;
  /** Plays a move in a missed turn that `timeout` returned. */
  standIn(turn: StandInTurn, move: GameMove): TableAnswer<LocalEnvelope>;
  snapshot(): LocalTableSnapshot;
}

export interface LocalEnvelope extends TableEnvelope {
  result: LocalResult;
  /** Missed turns in a row, by seat. */
  missedTurns: Record<PlayerId, number>;
  /** In the order in which they forfeited. Replaced by a new array when it changes. */
  forfeited: readonly PlayerId[];
  clock: ClockStep;
}

export interface LocalResult extends GameResult {
  /** All players but one have forfeited by missing turns. */
  reason?: "timeout";
}

/** Returned by `timeout`, and needed to play the missed turn. */
export interface StandInTurn {
  readonly seat: PlayerId;
  readonly done: boolean;
}

export type TimeoutOutcome = { envelope: LocalEnvelope } & (
  | { kind: "stale" | "ended" | "nothing" }
  | { kind: "standIn"; turn: StandInTurn; forfeited: boolean }
);

export interface LocalTableSnapshot extends SavedRecord {
  strikes: Record<PlayerId, number>;
  forfeited: readonly PlayerId[];
  ended: { rankings: PlayerId[] } | null;
}

interface LocalRules {
  turnModel: ClockRules;
  /** Number of missed turns in a row that forfeits the game. */
  maxMissedTurns: number;
}

/** Maximum number of moves tried in one missed turn, so that it always ends. */
const STAND_IN_GUARD = 40;

export function createLocalTable(setup: TableSetup & LocalRules): LocalTable {
  const { engine, seats } = setup;
  if (!Number.isInteger(seats) || seats < 2) {
    throw new RangeError(`A table needs at least two seats, got ${seats}`);
  }
  refuseTimedRules(engine);
  const penalties = { strikes: {}, forfeited: [], ended: null };
  return referee(engine, newTableRecord(setup), penalties, setup, setup.now);
}

/** Returns null if the save isn't valid for these rules. */
export function restoreLocalTable(
  engine: GameRules,
  rules: LocalRules,
  raw: unknown,
  now: () => number,
): LocalTable | null {
  refuseTimedRules(engine);
  const record = readTableRecord(engine, raw, now());
  if (!record || !missedTurnRecordOf(record.players)(raw)) return null;
  const { strikes, forfeited, ended } = raw;
  return referee(engine, record, cloneState({ strikes, forfeited, ended }), rules, now);
}

/**
 * Such games can't be played on one shared device: phases end for all seats at once, which leaves
 * no time to pass it on.
 */
export function hasTimedPhases({ timedPhases, closesAtMs }: GameRules): boolean {
  return Boolean(timedPhases || closesAtMs);
}

function refuseTimedRules(engine: GameRules): void {
  if (hasTimedPhases(engine)) {
    throw new RangeError(`${engine.gameId} has timed phases; it has no same-device table`);
  }
}

/** The players' missed turns and forfeits. */
type MissedTurnRecord = Pick<LocalTableSnapshot, "strikes" | "forfeited" | "ended">;

const missedTurnRecordOf = (players: readonly PlayerId[]): Check<MissedTurnRecord> => {
  const areSeats = listOf(oneOf(...players));
  return fields({
    strikes: entriesOf(isCount),
    forfeited: areSeats,
    ended: nullOr(fields({ rankings: areSeats })),
  });
};

/**
 * A missed turn that is being played. `owed` holds the seats that had to act after its last move.
 */
interface OpenStandIn extends StandInTurn {
  done: boolean;
  owed: PlayerId[];
  /** Other seats had to act as well when the time ran out. */
  concurrent: boolean;
  /** Only set if the same seat can have two turns in a row: a new number then marks a new turn. */
  turnAtStart: number | null;
  guard: number;
}

function referee(
  engine: GameRules,
  record: TableRecord,
  penalties: MissedTurnRecord,
  { turnModel, maxMissedTurns }: LocalRules,
  now: () => number,
): LocalTable {
  const { players, key } = record;
  const { strikes } = penalties;
  let openTurn: OpenStandIn | null = null;

  const isLive = () => !penalties.ended && !engine.checkResult(record.state).finished;
  const owing = () => (isLive() ? engine.currentActors(record.state) : []);
  const fallback = (seat: PlayerId) => firstLegalAction(engine.legalActions(record.state, seat));

  function result(): LocalResult {
    if (penalties.ended) {
      const rankings = [...penalties.ended.rankings];
      return { finished: true, rankings, draw: false, tiers: [], reason: "timeout" };
    }
    const ruled = engine.checkResult(record.state);
    return ruled.finished ? resultWithForfeits(ruled, penalties.forfeited) : ruled;
  }

  function envelope(clock: ClockStep, viewer: PlayerId | null = null): LocalEnvelope {
    const { state, seq } = record;
    const seat = turnOf(state) ?? viewer;
    const missed = Object.entries(strikes).filter(([, count]) => count > 0);
    return {
      state: seat === null ? publicView(engine, state) : viewFor(engine, state, seat),
      seq,
      actors: owing(),
      result: result(),
      missedTurns: Object.fromEntries(missed),
      forfeited: penalties.forfeited,
      clock,
    };
  }

  function act(
    seat: PlayerId,
    move: GameMove,
    standIn: boolean,
    ageMs = 0,
  ): TableAnswer<LocalEnvelope> {
    if (!players.includes(seat)) return refusal(engine, "not_in_match");
    if (!isLive()) return { outcome: "accepted", envelope: envelope("keep", seat) };
    const before = record.state;
    const action = actOnRecord(engine, record, seat, move, now() - ageMs, standIn);
    if (action.outcome === "refused") return action;
    if (!standIn) strikes[seat] = 0;
    const clock =
      action.outcome === "applied"
        ? turnClockPolicy(engine, turnModel, before, record.state, seat)
        : "keep";
    return { outcome: "accepted", envelope: envelope(clock, seat) };
  }

  /** Counts a missed turn. Returns true if the seat forfeits with it. */
  function strike(seat: PlayerId): boolean {
    if (penalties.forfeited.includes(seat)) return false;
    strikes[seat] = (strikes[seat] ?? 0) + 1;
    if (strikes[seat] < maxMissedTurns) return false;
    penalties.forfeited = [...penalties.forfeited, seat];
    return true;
  }

  function timeout(seat: PlayerId): TimeoutOutcome {
    if (!isLive() || turnOf(record.state) !== seat) {
      return { kind: "stale", envelope: envelope("keep", seat) };
    }
    const forfeits = strike(seat);
    if (forfeits && players.length - penalties.forfeited.length <= 1) {
      penalties.ended = { rankings: rankWithForfeits(players, penalties.forfeited) };
      record.seq += 1;
      return { kind: "ended", envelope: envelope("keep", seat) };
    }
    const owed = owing();
    if (!owed.includes(seat) || !fallback(seat)) {
      return { kind: "nothing", envelope: envelope("restart", seat) };
    }
    openTurn = {
      seat,
      done: false,
      owed,
      concurrent: owed.length > 1,
      turnAtStart: turnModel.turnsCanReturnToSameSeat ? record.state.moveNumber : null,
      guard: STAND_IN_GUARD,
    };
    return {
      kind: "standIn",
      envelope: envelope("keep", seat),
      turn: openTurn,
      forfeited: forfeits,
    };
  }

  function standIn(token: StandInTurn, move: GameMove): TableAnswer<LocalEnvelope> {
    const turn = openTurn;
    if (!turn || turn !== token || turn.done || !isLive()) {
      return refusal(engine, "not_your_turn");
    }
    turn.guard -= 1;
    const answer = act(turn.seat, move, true);
    if (answer.outcome === "refused") {
      turn.done = turn.guard === 0;
      return answer;
    }
    const owed = owing();
    turn.done =
      !isLive() ||
      turn.concurrent ||
      !turnModel.multiActionTurns ||
      (turn.turnAtStart !== null && turn.turnAtStart !== record.state.moveNumber) ||
      owed.some((seat) => !turn.owed.includes(seat)) ||
      !owed.includes(turn.seat) ||
      turn.guard === 0;
    turn.owed = owed;
    return answer;
  }

  return {
    gameId: engine.gameId,
    key,
    players,
    isFinished: () => !isLive(),
    current: () => envelope("keep"),
    play: (seat, move, ageMs) => act(seat, move, false, ageMs),
    timeout,
    viewFor: (seat) => viewFor(engine, record.state, seat),
    conceal: (state) => publicView(engine, state),
    fallback,
    standIn,
    snapshot: () => ({
      ...saveTableRecord(record),
      strikes: { ...strikes },
      forfeited: penalties.forfeited,
      ended: penalties.ended && { rankings: [...penalties.ended.rankings] },
    }),
  };
}
