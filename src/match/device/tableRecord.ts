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

export interface TableRecord {
  /** A unique id of this game, used for its bots and its report. */
  key: string;
  /** The seats 1 to n. */
  players: readonly PlayerId[];
  /** Version of the state: rises with every change. */
  seq: number;
  /** Number of actions by players. */
  moves: number;
  /** Epoch milliseconds. */
  startedAt: number;
  /** The full state, including hidden information. */
  state: GameState;
  stream: RandomStream;
}

export interface SavedRecord extends Omit<TableRecord, "stream" | "players"> {
  players: PlayerId[];
  stream: RandomState;
}

/** The visible result of a change. */
export interface TableEnvelope {
  /** Contains only what the player at the board may see. */
  state: GameState;
  seq: number;
  /** Seats that have to act; empty once the game is over. */
  actors: PlayerId[];
  result: GameResult;
}

/** The result of a move. `key` is the text key of the refusal. */
export type TableAnswer<Envelope extends TableEnvelope> =
  | { outcome: "accepted"; envelope: Envelope }
  | { outcome: "refused"; key: string; envelope?: Envelope };

export interface TableSetup {
  engine: GameRules;
  /** Total number of seats, for people and bots. */
  seats: number;
  stream: RandomState;
  /** Epoch milliseconds. */
  now: () => number;
  options?: TableOptions;
}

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

/** Returns null if the save isn't a valid game of these rules. */
export function readTableRecord(
  engine: GameRules,
  raw: unknown,
  nowMs: number,
): TableRecord | null {
  if (!isSavedRecord(raw)) return null;
  const { key, players, seq, moves, startedAt, stream } = raw;
  const saved = engine.readState(raw.state);
  const state = saved && (engine.restoredAt?.(saved, nowMs) ?? saved);
  if (!state || !seatsSame(state, players) || !isValid(engine, state)) return null;
  return { key, players, seq, moves, startedAt, state, stream: openRandomStream(stream) };
}

/** `state` is checked by the rules. */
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

/** Applies a move. The record changes only if the move is legal. */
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

/** A refusal by the table itself; `code` is one of the game's error texts. */
export function refusal(engine: GameRules, code: string) {
  return { outcome: "refused", key: `${engine.gameId}.errors.${code}` } as const;
}

export function turnOf({ turn }: GameState): PlayerId | null {
  return Number.isInteger(turn) ? turn : null;
}

/** A running game must wait for a player or a deadline, and a finished one must have a ranking. */
function isValid(engine: GameRules, state: GameState): boolean {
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
