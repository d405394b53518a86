import { fields, isNumber, isText, listOf, where } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { isCount } from "@/core/numbers";
import { applySeatAction, type SeatActionOutcome } from "@/device/seatAction";
import { randomUuid, UUID_V4_PATTERN } from "@/device/uuid";
import {
  isRandomState,
  openRandomStream,
  type RandomState,
  type RandomStream,
} from "@/runtime/random";
import type { GameRules, TableOptions } from "@/runtime/rules/gameRules";
import type { GameMove, GameResult, GameState, PlayerId } from "@/runtime/rules/state";

/** Where a table that this device referees stands, and how it got there. */
export interface TableRecord {
  /** Names this one game for its bots, its lock and its report. */
  key: string;
  /** The seats 1 to n. */
  players: readonly PlayerId[];
  /** Version of the state: rises with every change. */
  seq: number;
  /** Actions that players made. */
  moves: number;
  /** Epoch milliseconds. */
  startedAt: number;
  /** The whole state, never one seat's view of it. */
  state: GameState;
  stream: RandomStream;
}

/** A record as it is stored. */
export interface SavedRecord extends Omit<TableRecord, "stream" | "players"> {
  players: PlayerId[];
  stream: RandomState;
}

/** What a table shows after a change. */
export interface TableEnvelope {
  /** The state as whoever looks at the board may see it. */
  state: GameState;
  seq: number;
  /** Who owes an action; nobody once the game is over. */
  actors: PlayerId[];
  result: GameResult;
}

/** What a table answers to a move. The key names the text of the refusal. */
export type TableAnswer<Envelope extends TableEnvelope> =
  | { outcome: "accepted"; envelope: Envelope }
  | { outcome: "refused"; key: string; envelope?: Envelope };

export interface TableSetup {
  engine: GameRules;
  /** The whole table, people and bots. */
  seats: number;
  stream: RandomState;
  /** Epoch milliseconds. */
  now: () => number;
  options?: TableOptions;
}

/** A new game from its first position. */
export function newTableRecord({
  engine,
  seats,
  stream: saved,
  now,
  options = {},
}: TableSetup): TableRecord {
  const players = seatsUpTo(seats);
  const stream = openRandomStream(saved);
  const state = engine.initialState(players, options, stream.random);
  return { key: randomUuid(), players, seq: 0, moves: 0, startedAt: now(), state, stream };
}

/** A stored record brought back, or null when it is no valid table of these rules. */
export function readTableRecord(
  engine: GameRules,
  raw: unknown,
  nowMs: number,
): TableRecord | null {
  if (!isSavedRecord(raw)) return null;
  const { key, players, seq, moves, startedAt, stream } = raw;
  const saved = engine.readState(raw.state);
  const state = saved && (engine.restoredAt?.(saved, nowMs) ?? saved);
  if (!state || !seatsSame(state, players) || !isSound(engine, state)) return null;
  return { key, players, seq, moves, startedAt, state, stream: openRandomStream(stream) };
}

/** Its state is for the rules to read. */
const isSavedRecord = fields({
  key: where(isText, (key) => UUID_V4_PATTERN.test(key)),
  players: where(listOf(isCount, 2, Infinity), (players) =>
    players.every((player, index) => player === index + 1),
  ),
  seq: isCount,
  moves: isCount,
  startedAt: isNumber,
  stream: isRandomState,
  state: isRecord,
});

export function saveTableRecord(record: TableRecord): SavedRecord {
  const { key, players, seq, moves, startedAt, state, stream } = record;
  return { key, players: [...players], seq, moves, startedAt, state, stream: stream.state() };
}

/** Applies a move through the rules; only an applied one changes the record. */
export function actOnRecord(
  engine: GameRules,
  record: TableRecord,
  actor: PlayerId,
  move: GameMove,
  nowMs: number,
  standIn = false,
): SeatActionOutcome {
  const action = applySeatAction(engine, record.state, record.stream, actor, move, nowMs, standIn);
  if (action.outcome === "applied") {
    record.state = action.state;
    record.seq += 1;
    record.moves += 1;
  }
  return action;
}

/** A refusal that the table itself speaks, in the words of the game. */
export function refusal(engine: GameRules, code: string) {
  return { outcome: "refused", key: `${engine.gameId}.errors.${code}` } as const;
}

/** The seat that holds the turn, or null. */
export function turnOf({ turn }: GameState): PlayerId | null {
  return Number.isInteger(turn) ? turn : null;
}

/** A running game waits for somebody or for its clock; a finished one has an outcome. */
function isSound(engine: GameRules, state: GameState): boolean {
  const { finished, rankings } = engine.checkResult(state);
  if (finished) return rankings.length > 0;
  if (engine.timedPhases) return engine.timedPhases.phaseDeadline(state) !== null;
  return engine.currentActors(state).length > 0;
}

function seatsUpTo(seats: number): PlayerId[] {
  return Array.from({ length: seats }, (_, index) => index + 1);
}

function seatsSame({ players: seated }: GameState, players: readonly PlayerId[]): boolean {
  return seated.length === players.length && players.every((player) => seated.includes(player));
}
