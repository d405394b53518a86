import { fields, listOf, optional } from "@/core/checks";
import { fnv1a } from "@/core/fnv1a";
import { isCount } from "@/core/numbers";
import { DEFAULT_BOT_LEVEL, isBotLevel } from "@/runtime/bots/levels";
import type { BotLevel } from "@/runtime/bots/strategy";
import type { PhaseDeadline } from "@/runtime/phaseDeadline";
import type { GameRules } from "@/runtime/rules/gameRules";
import { type ActionDomain, firstLegalAction } from "@/runtime/rules/legalActions";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";
import { viewFor } from "@/runtime/rules/views";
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
} from "./tableRecord";

/** One player against bots. Only the table applies the rules and changes the state. */
export interface BotTable {
  readonly gameId: string;
  readonly key: string;
  readonly players: readonly PlayerId[];
  readonly person: PlayerId;
  /** The bots' seats. */
  readonly machine: readonly PlayerId[];
  readonly level: BotLevel;
  /** Seeds the bots, so that they decide the same after a reload. */
  readonly decisionSeed: number;
  /** Version of the state. */
  readonly seq: number;
  isFinished(): boolean;
  current(): BotEnvelope;
  /** Starts the clock of the first phase. Returns false if there was none to start. */
  startClock(): boolean;
  /** `ageMs`: time since the player acted. */
  play(actor: PlayerId, move: GameMove, ageMs?: number): TableAnswer<BotEnvelope>;
  /** The earliest time at which the rules let this seat act (epoch ms), or null. */
  notBefore(seat: PlayerId): number | null;
  legalActions(seat: PlayerId): ActionDomain;
  /** Moves on to the next phase if the current one is over; otherwise returns null. */
  advanceDue(nowMs?: number): BotEnvelope | null;
  /** When the current turn or phase ends by itself (epoch ms), or null. */
  closesAt(): number | null;
  /** Ends a turn or phase whose time is up, playing a move for a seat that is late. */
  close(): ClosingAction | null;
  snapshot(): BotTableSnapshot;
}

/** What the player sees, and what each bot sees that has to act. */
export interface BotEnvelope extends TableEnvelope {
  views: Record<PlayerId, GameState>;
  /** Only set in games with timed phases. */
  phaseDeadline?: PhaseDeadline | null;
}

export interface ClosingAction {
  /** The seat that acted; null if a phase ended by itself. */
  playerId: PlayerId | null;
  origin?: "system";
  result: TableAnswer<BotEnvelope>;
}

export interface BotTableSnapshot extends SavedRecord {
  person: PlayerId;
  machine: PlayerId[];
  level: BotLevel;
}

export interface BotTableSetup extends TableSetup {
  bots: number;
  /** Leaves the clock of the first phase stopped until `startClock`. */
  clockAtMount?: boolean;
  level?: BotLevel;
}

export function createBotTable(setup: BotTableSetup): BotTable {
  const { engine, seats, bots, now, clockAtMount = false, level = DEFAULT_BOT_LEVEL } = setup;
  if (!Number.isInteger(seats) || seats < 2) {
    throw new RangeError(`A table needs at least two seats, got ${seats}`);
  }
  if (!Number.isInteger(bots) || bots < 1 || bots >= seats) {
    throw new RangeError(`A bot table seats one person and ${seats - 1} bot(s), got ${bots}`);
  }
  const record = newTableRecord(setup);
  const table = referee(engine, record, bots, level, now);
  if (!clockAtMount) table.startClock();
  return table;
}

/** Returns null if the save isn't valid for these rules. */
export function restoreBotTable(
  engine: GameRules,
  raw: unknown,
  now: () => number,
): BotTable | null {
  const record = readTableRecord(engine, raw, now());
  if (!record || !isSeating(raw)) return null;
  const { person, machine, level = DEFAULT_BOT_LEVEL } = raw;
  const { players } = record;
  const lastSeats = players.slice(-machine.length);
  const seated =
    person === players[0] &&
    machine.length >= 1 &&
    machine.length < players.length &&
    machine.every((seat, index) => seat === lastSeats[index]);
  return seated ? referee(engine, record, machine.length, level, now) : null;
}

const isSeating = fields({
  person: isCount,
  machine: listOf(isCount),
  level: optional(isBotLevel),
});

function referee(
  engine: GameRules,
  record: TableRecord,
  bots: number,
  level: BotLevel,
  now: () => number,
): BotTable {
  const { timedPhases } = engine;
  const { players, key } = record;
  const person = players[0]!;
  const machine = players.slice(-bots);
  const isFinished = () => engine.checkResult(record.state).finished;

  function current(): BotEnvelope {
    const { state, seq } = record;
    const result = engine.checkResult(state);
    const actors = result.finished ? [] : engine.currentActors(state);
    const thinkers = machine.filter((seat) => actors.includes(seat));
    return {
      state: viewFor(engine, state, person),
      seq,
      actors,
      views: Object.fromEntries(thinkers.map((seat) => [seat, viewFor(engine, state, seat)])),
      result,
      ...(timedPhases && { phaseDeadline: timedPhases.phaseDeadline(state) }),
    };
  }

  function play(actor: PlayerId, move: GameMove, ageMs = 0): TableAnswer<BotEnvelope> {
    if (!players.includes(actor)) return refusal(engine, "not_in_match");
    const nowMs = now() - ageMs;
    const advanced = advanceDue(nowMs);
    // The phase that this move was meant for has just ended.
    if (advanced) return { ...refusal(engine, "stale_phase"), envelope: advanced };
    const action = actOnRecord(engine, record, actor, move, nowMs);
    if (action.outcome === "refused") return action;
    return { outcome: "accepted", envelope: current() };
  }

  function advanceDue(nowMs = now()): BotEnvelope | null {
    if (!timedPhases || isFinished()) return null;
    const open = timedPhases.phaseDeadline(record.state);
    if (!open || nowMs < open.closesAtMs) return null;

    const next = timedPhases.advancePhase(record.state, nowMs, record.stream.random);
    const opened = timedPhases.phaseDeadline(next);
    const goesOn = opened !== null && opened.key !== open.key && opened.opensAtMs === nowMs;
    if (engine.checkResult(next).finished ? opened !== null : !goesOn) {
      throw new Error("Invalid timed phase transition");
    }
    record.state = next;
    record.seq += 1;
    return current();
  }

  function closesAt(): number | null {
    if (timedPhases) return timedPhases.phaseDeadline(record.state)?.closesAtMs ?? null;
    return isFinished() ? null : (engine.closesAtMs?.(record.state) ?? null);
  }

  function closeTurn(): ClosingAction | null {
    const due = closesAt();
    if (due === null || now() < due) return null;
    const actors = engine.currentActors(record.state);
    for (const seat of [person, ...machine]) {
      const move =
        actors.includes(seat) && firstLegalAction(engine.legalActions(record.state, seat));
      if (move) return { playerId: seat, result: play(seat, move) };
    }
    return null;
  }

  function closePhase(): ClosingAction | null {
    const envelope = advanceDue();
    if (!envelope) return null;
    return { playerId: null, origin: "system", result: { outcome: "accepted", envelope } };
  }

  return {
    gameId: engine.gameId,
    key,
    players,
    person,
    machine,
    level,
    decisionSeed: fnv1a(key),
    get seq() {
      return record.seq;
    },
    isFinished,
    current,
    startClock() {
      if (!timedPhases || isFinished() || timedPhases.phaseDeadline(record.state)) return false;
      record.state = timedPhases.initializeClock(record.state, now());
      return true;
    },
    play,
    notBefore: (seat) => engine.actionNotBeforeMs?.(record.state, seat) ?? null,
    legalActions: (seat) => engine.legalActions(record.state, seat),
    advanceDue,
    closesAt,
    close: timedPhases ? closePhase : closeTurn,
    snapshot: () => ({ ...saveTableRecord(record), person, machine: [...machine], level }),
  };
}
