import { serverNow } from "@/core/connection/serverTime";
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
  score?(session: Session): number;
  /** Absent means that higher is better. */
  bestOrder?: "lower";
  /** Undefined for a session that has no goal. */
  completed?(session: Session): boolean | undefined;
  canResume?(session: Session): boolean;
}

/** `conflict`: somebody else wrote the slot, and nothing was written here. */
export type SaveAnswer = "saved" | "conflict" | "unavailable";

/**
 * The saved record of one open session. It takes no lock: it notices a write by anybody else by
 * comparing what is stored with what it last read or wrote.
 */
export class CheckpointStore<Session> {
  readonly key: string;
  /** Why there is a session, or why none came back. */
  restored: "fresh" | "invalid" | "outdated" | "restored" = "fresh";
  best = 0;
  bestSet = false;
  /** The last save set a new best where fewest is best. */
  improved = false;
  revision = 0;

  private previous: string | null = null;
  private readable = true;
  private damage: DamagedRecord | null = null;
  private explored: Exploration | null = null;
  private completed: boolean | undefined;
  private freshRun = false;
  private readonly owner: string | null;

  constructor(
    private readonly codec: CheckpointCodec<Session>,
    private readonly storage: CheckpointStorage,
    private readonly now: () => number = serverNow,
  ) {
    this.key = codec.key;
    this.owner = storage.scope?.() ?? null;
    try {
      this.previous = storage.getItem(this.key);
    } catch (error) {
      this.readable = false;
      if (error instanceof DamagedRecord) {
        this.damage = error;
        this.previous = error.remains?.save ?? null;
      }
    }
  }

  /** The saved session, or a new one where nothing is saved; null when the save cannot be used. */
  restore(): Session | null {
    if (!this.damage) return this.restorePrevious();
    this.restored = "invalid";
    return null;
  }

  /**
   * A new run in place of whatever is saved; the best and the counts stay. A save that cannot be used
   * is replaced at once, so that nobody is offered to go on with it.
   */
  fresh(): Session | null {
    const old = this.restorePrevious();
    this.restored = "fresh";
    this.freshRun = true;
    // A damaged record has given what it still held, and may now be replaced.
    if (this.damage) this.readable = true;
    const session = (old && this.codec.reset?.(old)) ?? this.codec.create();
    if (session && (old === null || this.damage)) {
      this.write(session, this.codec.canResume && false);
    }
    return session;
  }

  save(session: Session, reach?: SaveReach): SaveAnswer {
    return this.write(session, this.codec.canResume?.(session), reach);
  }

  private write(session: Session, resumable: boolean | undefined, reach?: SaveReach): SaveAnswer {
    this.noteBest(session);
    if (!this.readable) return "unavailable";
    const completed = this.codec.completed?.(session);
    const newlyCompleted = completed === true && (this.freshRun || !this.completed);
    const standing = { completed, resumable, newlyCompleted };
    const exploration = nextExploration(this.explored, standing, this.now());
    try {
      if (this.changedByOthers()) return "conflict";
      const text = writeCheckpoint({
        game: this.codec.gameId,
        version: this.codec.version,
        revision: this.revision + 1,
        best: this.best,
        ...(this.bestSet && { bestSet: true }),
        snapshot: this.codec.snapshot(session),
        exploration,
      });
      if (text.length > MOST_CHECKPOINT_CHARACTERS) return "unavailable";
      this.storage.setItem(this.key, text, reach);
      this.previous = text;
    } catch {
      return "unavailable";
    }
    const news = explorationChanged(this.explored, exploration);
    this.revision += 1;
    this.damage = null;
    this.explored = exploration;
    this.completed = completed;
    this.freshRun = false;
    if (news) notifyExplorationChange(this.key);
    return "saved";
  }

  /** Whether a storage event of another tab means that this session is no longer the saved one. */
  changedInAnotherTab(storageKey: string | null): boolean {
    if (this.owner === null) return storageKey === this.key;
    if (storageKey !== scopedProgressKey(this.owner, this.key)) return false;
    try {
      return this.storedText() !== this.previous;
    } catch {
      return true;
    }
  }

  private restorePrevious(): Session | null {
    this.restored = "fresh";
    if (this.previous === null) return this.codec.create();

    this.restored = "invalid";
    const stored = readStoredCheckpoint(this.previous, this.codec.gameId);
    if (!stored) return null;
    // Before the version is looked at, so that an outdated save still keeps its best.
    this.revision = stored.revision;
    this.best = stored.best;
    this.bestSet = stored.bestSet === true;
    this.explored = readExplorationField(stored.exploration);
    if (stored.version !== this.codec.version) {
      this.restored = "outdated";
      return null;
    }

    const session = this.codec.create(stored.snapshot);
    if (session === null) return null;
    this.restored = "restored";
    this.completed = this.explored?.completed ?? this.codec.completed?.(session);
    return session;
  }

  private noteBest(session: Session): void {
    this.improved = false;
    const score = this.codec.score?.(session) ?? 0;
    if (!Number.isFinite(score) || score < 0) return;
    if (this.codec.bestOrder !== "lower") {
      this.best = Math.max(this.best, score);
      return;
    }
    // An unfinished run has not shown yet how few it takes.
    if (!this.codec.completed?.(session)) return;
    this.improved = !this.bestSet || score < this.best;
    if (this.improved) this.best = score;
    this.bestSet = true;
  }

  private changedByOthers(): boolean {
    const scope = this.storage.scope?.() ?? null;
    return scope !== this.owner || this.storedText() !== this.previous;
  }

  /** A damaged record that is still the same counts as what could be read of it. */
  private storedText(): string | null {
    try {
      return this.storage.getItem(this.key);
    } catch (error) {
      if (error instanceof DamagedRecord && error.stored === this.damage?.stored) {
        return this.previous;
      }
      throw error;
    }
  }
}
