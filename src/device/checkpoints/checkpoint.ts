import { between, fields, integer, isFlag, isText, oneOf, optional, where } from "@/core/checks";
import { isCount } from "@/core/numbers";

/** Limit for the JSON text of one slot. */
export const MAX_CHECKPOINT_CHARACTERS = 256 * 1024;

const FORMAT = 1;
const MAX_COMPLETIONS = 1_000_000;
/** The largest valid `Date`. */
const LAST_INSTANT = 8_640_000_000_000_000;

/** The JSON record of a slot, with one saved session. */
export interface Checkpoint {
  format: typeof FORMAT;
  game: string;
  /** Version of the game's own session format. */
  version: number;
  /** Increases with every save of this slot on this device. */
  revision: number;
  best: number;
  /** Set once there is a best score in a game where the lowest score wins. */
  bestSet?: true;
  snapshot: unknown;
  exploration?: Exploration;
}

/** What the library shows about a slot without opening it. */
export interface Exploration {
  format: typeof FORMAT;
  explored: true;
  /** Either both `completions` and `completed` are set, or neither. */
  completions?: number;
  completed?: boolean;
  activity?: { savedAt: number; resumable: boolean };
}

/** A stored record whose `exploration` hasn't been validated yet. */
export type StoredCheckpoint = Omit<Checkpoint, "exploration"> & { exploration?: unknown };

/** The fields have a fixed order, so that equal records have equal texts. */
export function writeCheckpoint(checkpoint: Omit<Checkpoint, "format">): string {
  const { game, version, revision, best, bestSet, snapshot, exploration } = checkpoint;
  return JSON.stringify({
    format: FORMAT,
    game,
    version,
    revision,
    best,
    ...(bestSet && { bestSet }),
    snapshot,
    exploration,
  });
}

/** Returns null if the text isn't a valid checkpoint of this game. */
export function readStoredCheckpoint(text: string, game: string): StoredCheckpoint | null {
  if (text.length > MAX_CHECKPOINT_CHARACTERS) return null;
  let raw: unknown;
  try {
    raw = JSON.parse(text);
  } catch {
    return null;
  }
  return isStored(raw) && raw.game === game ? raw : null;
}

const isStored = fields({
  format: oneOf(FORMAT),
  game: isText,
  version: integer(1),
  revision: isCount,
  best: between(0, Infinity),
  bestSet: optional(oneOf(true)),
  snapshot: (value): value is NonNullable<unknown> | null => value !== undefined,
});

/** Like `readStoredCheckpoint`, but also returns null if `exploration` is invalid. */
export function readValidCheckpoint(text: string, game: string): Checkpoint | null {
  const stored = readStoredCheckpoint(text, game);
  if (!stored) return null;
  if (stored.exploration !== undefined && !readExplorationField(stored.exploration)) return null;
  return stored as Checkpoint;
}

export function readExplorationField(raw: unknown): Exploration | null {
  return isExploration(raw) ? raw : null;
}

const isExploration = where(
  fields({
    format: oneOf(FORMAT),
    explored: oneOf(true),
    completions: optional(integer(0, MAX_COMPLETIONS)),
    completed: optional(isFlag),
    activity: optional(fields({ savedAt: integer(1, LAST_INSTANT), resumable: isFlag })),
  }),
  ({ completions, completed }) => (completions === undefined) === (completed === undefined),
);

export interface SessionStanding {
  completed: boolean | undefined;
  resumable: boolean | undefined;
  /** True if this completion hasn't been counted yet. */
  newlyCompleted: boolean;
}

export function nextExploration(
  before: Exploration | null,
  { completed, resumable, newlyCompleted }: SessionStanding,
  now: number,
): Exploration {
  const next: Exploration = { format: FORMAT, explored: true };
  if (completed !== undefined) {
    const count = (before?.completions ?? 0) + (newlyCompleted ? 1 : 0);
    next.completions = Math.min(MAX_COMPLETIONS, count);
    next.completed = completed;
  }
  const earlier = before?.activity;
  const touched = resumable || completed;
  if (resumable !== undefined && (touched || earlier)) {
    next.activity = { savedAt: touched || !earlier ? now : earlier.savedAt, resumable };
  }
  return next;
}

/** True if the library shows any difference. */
export function explorationChanged(before: Exploration | null, after: Exploration): boolean {
  return (
    before === null ||
    before.completions !== after.completions ||
    before.activity?.savedAt !== after.activity?.savedAt ||
    before.activity?.resumable !== after.activity?.resumable
  );
}
