import { isRecord } from "@/core/isRecord";
import { readStoredJson, sessionStore, writeStoredJson } from "@/core/storage";

/** One event. The names are short because phones send many of them. */
export interface JourneyStep {
  /** Type of the event. */
  e: string;
  /** Game id. */
  g?: string;
  /** Mode. */
  m?: string;
  /** Detail. */
  d?: string;
  /** Milliseconds, or a position in a list. */
  b?: number;
  /** Screen. */
  s?: string;
  /** Target or answer. */
  t?: string;
  /** A count. */
  n?: number;
  /** Phase. */
  p?: string;
}

export type JourneyAudience = "guest" | "member";

export interface JourneyBatch {
  batch: string;
  audience: JourneyAudience;
  events: JourneyStep[];
  attempts: number;
  /** Epoch milliseconds. */
  at: number;
}

/** The player's request for a table, from its start until another one replaces it. */
export interface PlayAttempt {
  game: string;
  mode: string;
  at: number;
  table?: boolean;
  /**
   * True if the mode was chosen on the game's page, and the table's address hasn't been opened yet.
   */
  chosen?: boolean;
  fromWatch?: boolean;
}

export interface Retry {
  phase: string;
  at: number;
  audience: JourneyAudience;
  game?: string;
  mode?: string;
  attempt?: number;
}

/** Stored for each tab. */
export interface JourneyState {
  v: 1;
  once: string[];
  queue: { audience: JourneyAudience; step: JourneyStep }[];
  outbox: JourneyBatch[];
  /** Number of lost steps. */
  dropped: number;
  landing?: boolean;
  candidate?: string;
  entry?: string;
  screen?: string;
  attempt?: PlayAttempt;
  retries: Record<string, Retry>;
  gateReason?: string;
  /** The game that the player watched before deciding to play it. */
  watchPlay?: string;
}

const KEY = "tarnivo.journey.v1";

export function readJourney(): JourneyState {
  const stored = readStoredJson<unknown>(KEY, null, sessionStore);
  const known = isRecord(stored) && stored.v === 1 ? stored : {};
  const list = (value: unknown) => (Array.isArray(value) ? value : []);
  return {
    ...known,
    v: 1,
    once: list(known.once),
    queue: list(known.queue),
    outbox: list(known.outbox),
    dropped: Number(known.dropped) || 0,
    retries: isRecord(known.retries) ? (known.retries as Record<string, Retry>) : {},
  };
}

export function writeJourney(state: JourneyState): void {
  writeStoredJson(KEY, state, sessionStore);
}
