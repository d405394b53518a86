import { serverNow } from "@/core/connection/serverTime";
import type { Best, BestRule } from "./bestScore";
import { notifyExplorationChange } from "./changes";
import {
  type Exploration,
  explorationChanged,
  MOST_CHECKPOINT_CHARACTERS,
  nextExploration,
  readExplorationField,
  readStoredCheckpoint,
  writeCheckpoint,
} from "./checkpoint";
import { DamagedRecord } from "./progressRecord";
import type { CheckpointStorage, SaveReach } from "./progressStorage";
import { scopedProgressKey } from "./scope";

/** How a kind of session is saved and brought back. */
export interface CheckpointCodec<Session> {
  gameId: string;
  version: number;
  /** The slot's key; also the name of its lock and its place in the account sync. */
  key: string;
  /** A new session, or the stored one; null when the snapshot is not acceptable. */
  create(...saved: [snapshot?: unknown]): Session | null;
  /** A new run that keeps what the game carries over. */
  reset?(session: Session): Session | null;
  snapshot(session: Session): unknown;
  /** Absent where runs are not compared. */
  nextBest?: BestRule<Session>;
  /** Undefined for a session that has no goal. */
  completed?(session: Session): boolean | undefined;
  canResume?(session: Session): boolean;
}

/** `conflict`: somebody else wrote the slot, and nothing was written here. */
export type SaveAnswer = "saved" | "conflict" | "unavailable";

/** The saved record of one open session. */
export interface CheckpointStore<Session> extends Readonly<Best> {
  readonly key: string;
  /** Why there is a session, or why none came back. */
  readonly restored: "fresh" | "invalid" | "outdated" | "restored";
  readonly revision: number;
  /** The saved session, or a new one where nothing is saved; null when the save cannot be used. */
  restore(): Session | null;
  /**
   * A new run in place of whatever is saved; the best and the counts stay. A save that cannot be used
   * is replaced at once, so that nobody is offered to go on with it.
   */
  fresh(): Session | null;
  save(session: Session, reach?: SaveReach): SaveAnswer;
  /** Whether a storage event of another tab means that this session is no longer the saved one. */
  changedInAnotherTab(storageKey: string | null): boolean;
}

/** Takes no lock: a write by anybody else shows when what is stored is not what was last read or written. */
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
      // A damaged record has given what it still held, and may now be replaced.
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
    // Before the version is looked at, so that an outdated save still keeps its best.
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
      if (text.length > MOST_CHECKPOINT_CHARACTERS) return "unavailable";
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

  /** A damaged record that is still the same counts as what could be read of it. */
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
