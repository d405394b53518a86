import { serverNow } from "@/core/connection/serverTime";
import type { Best, BestRule } from "./bestScore";
import { notifyExplorationChange } from "./changes";
import {
  type Exploration,
  explorationChanged,
  MAX_CHECKPOINT_CHARACTERS,
  nextExploration,
  readExplorationField,
  readStoredCheckpoint,
  writeCheckpoint,
} from "./checkpoint";
import { DamagedRecord } from "./progressRecord";
import type { CheckpointStorage, SaveReach } from "./progressStorage";
import { scopedProgressKey } from "./scope";

/** How a kind of session is saved and restored. */
export interface CheckpointCodec<Session> {
  gameId: string;
  version: number;
  /** The slot's key, which also identifies the slot's lock and its copy in the account. */
  key: string;
  /** Without an argument, creates a new session. Returns null if the snapshot is invalid. */
  create(...saved: [snapshot?: unknown]): Session | null;
  /** Starts a new run that keeps what the game carries over from the old one. */
  reset?(session: Session): Session | null;
  snapshot(session: Session): unknown;
  /** Omitted if runs aren't compared. */
  nextBest?: BestRule<Session>;
  /** Undefined for sessions without a goal. */
  completed?(session: Session): boolean | undefined;
  canResume?(session: Session): boolean;
}

/** `conflict`: the slot has changed since it was read, and nothing was written. */
export type SaveAnswer = "saved" | "conflict" | "unavailable";

export interface CheckpointStore<Session> extends Readonly<Best> {
  readonly key: string;
  /** The result of the last `restore` or `fresh`. */
  readonly restored: "fresh" | "invalid" | "outdated" | "restored";
  readonly revision: number;
  /**
   * Returns the saved session, or a new one if nothing is saved. Returns null if the save can't be
   * used.
   */
  restore(): Session | null;
  /**
   * Starts a new run, and keeps the best score and the counts. An unusable save is overwritten at
   * once, so that the player isn't offered to continue it.
   */
  fresh(): Session | null;
  save(session: Session, reach?: SaveReach): SaveAnswer;
  /**
   * True if this storage event of another tab means that the saved session is a different one now.
   */
  changedInAnotherTab(storageKey: string | null): boolean;
}

/**
 * Takes no lock. It detects other writers by comparing the stored text with the one last read or
 * written.
 */
export function openCheckpointStore<Session>(
  codec: CheckpointCodec<Session>,
  storage: CheckpointStorage,
  now: () => number = serverNow,
): CheckpointStore<Session> {
  const { key } = codec;
  const owner = storage.scope?.() ?? null;
  let previous: string | null = null;
  let readable = true;
  let damage: DamagedRecord | null = null;
  let explored: Exploration | null = null;
  let completed: boolean | undefined;
  let isFreshRun = false;
  try {
    previous = storage.getItem(key);
  } catch (error) {
    readable = false;
    if (error instanceof DamagedRecord) {
      damage = error;
      previous = error.remains?.save ?? null;
    }
  }

  const store = {
    key,
    restored: "fresh" as CheckpointStore<Session>["restored"],
    best: 0,
    bestSet: false,
    improved: false,
    revision: 0,
    restore(): Session | null {
      if (!damage) return restorePrevious();
      store.restored = "invalid";
      return null;
    },
    fresh(): Session | null {
      const old = restorePrevious();
      store.restored = "fresh";
      isFreshRun = true;
      // Everything readable has been taken from the damaged record, so it may be overwritten.
      if (damage) readable = true;
      const session = (old && codec.reset?.(old)) ?? codec.create();
      if (session && (old === null || damage)) write(session, codec.canResume && false);
      return session;
    },
    save: (session: Session, reach?: SaveReach) =>
      write(session, codec.canResume?.(session), reach),
    changedInAnotherTab(storageKey: string | null): boolean {
      if (owner === null) return storageKey === key;
      if (storageKey !== scopedProgressKey(owner, key)) return false;
      try {
        return storedText() !== previous;
      } catch {
        return true;
      }
    },
  };

  function restorePrevious(): Session | null {
    store.restored = "fresh";
    if (previous === null) return codec.create();

    store.restored = "invalid";
    const stored = readStoredCheckpoint(previous, codec.gameId);
    if (!stored) return null;
    // Read before the version check, so that an outdated save keeps its best score.
    store.revision = stored.revision;
    store.best = stored.best;
    store.bestSet = stored.bestSet === true;
    explored = readExplorationField(stored.exploration);
    if (stored.version !== codec.version) {
      store.restored = "outdated";
      return null;
    }

    const session = codec.create(stored.snapshot);
    if (session === null) return null;
    store.restored = "restored";
    completed = explored?.completed ?? codec.completed?.(session);
    return session;
  }

  function write(session: Session, resumable: boolean | undefined, reach?: SaveReach): SaveAnswer {
    Object.assign(store, codec.nextBest?.(store, session));
    if (!readable) return "unavailable";
    const isCompleted = codec.completed?.(session);
    const newlyCompleted = isCompleted === true && (isFreshRun || !completed);
    const standing = { completed: isCompleted, resumable, newlyCompleted };
    const exploration = nextExploration(explored, standing, now());
    try {
      if (changedByOthers()) return "conflict";
      const text = writeCheckpoint({
        game: codec.gameId,
        version: codec.version,
        revision: store.revision + 1,
        best: store.best,
        ...(store.bestSet && { bestSet: true }),
        snapshot: codec.snapshot(session),
        exploration,
      });
      if (text.length > MAX_CHECKPOINT_CHARACTERS) return "unavailable";
      storage.setItem(key, text, reach);
      previous = text;
    } catch {
      return "unavailable";
    }
    const news = explorationChanged(explored, exploration);
    store.revision += 1;
    damage = null;
    explored = exploration;
    completed = isCompleted;
    isFreshRun = false;
    if (news) notifyExplorationChange(key);
    return "saved";
  }

  function changedByOthers(): boolean {
    return (storage.scope?.() ?? null) !== owner || storedText() !== previous;
  }

  /** Returns the stored text. For a damaged record that hasn't changed, returns `previous`. */
  function storedText(): string | null {
    try {
      return storage.getItem(key);
    } catch (error) {
      if (error instanceof DamagedRecord && error.stored === damage?.stored) return previous;
      throw error;
    }
  }

  return store;
}
