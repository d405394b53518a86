import { isRecord } from "@/core/isRecord";
import { readStoredJson, sessionStore, writeStoredJson } from "@/core/storage";

/** What happened, in as few letters as it can be said with: phones send many of these. */
export interface JourneyStep {
  /** The kind of step. */
  e: string;
  /** Game id. */
  g?: string;
  /** Mode. */
  m?: string;
  /** Detail. */
  d?: string;
  /** Milliseconds, or a place in a list. */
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

/** The player's wish for a table, until it stands. */
export interface PlayAttempt {
  game: string;
  mode: string;
  at: number;
  table?: boolean;
  /** It was chosen on the game's page, and its address has not been opened yet. */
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

/** What one tab remembers of the way so far. */
export interface JourneyState {
  v: 1;
  once: string[];
  queue: { audience: JourneyAudience; step: JourneyStep }[];
  outbox: JourneyBatch[];
  /** Steps that were lost. */
  dropped: number;
  landing?: boolean;
  candidate?: string;
  entry?: string;
  screen?: string;
  attempt?: PlayAttempt;
  retries: Record<string, Retry>;
  gateReason?: string;
  /** The game of a match that was being watched when the player wished to play. */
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
