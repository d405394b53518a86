import { onBecomeVisible } from "@/core/appActivity";
import { type Clock, systemClock } from "@/core/clock";
import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { listenTo } from "@/core/events";
import {
  type ApiRequestOptions,
  type ApiResult,
  apiRequest,
  NO_ANSWER,
} from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { notifyExplorationChange, onProgressWrite } from "@/device/checkpoints/changes";
import { claimLocalProgress } from "@/device/checkpoints/claim";
import {
  currentProgressScope,
  setProgressScope,
  slotKeyOfStorageKey,
} from "@/device/checkpoints/scope";
import { lockNameOf } from "@/device/checkpoints/slotKeys";
import { pageLocks } from "@/device/tabLock";
import { SLOT_GAME_IDS } from "../savedSlots";
import { type AccountSlots, openAccountSlots, type SaveConflict } from "./accountSlots";
import { pullSaves, pushSave, type ServerSave, SyncFailure } from "./serverSaves";

export type SyncStatus =
  { state: "saved" | "idle" | "failed" | "pending" } | ({ state: "conflict" } & SaveConflict);

/** Syncs the games saved on this device with those of the account. */
export interface ProgressSync {
  refresh(): void;
  /**
   * Pass true while a game on this device is open. Nothing is downloaded then, because that could
   * change the game's save.
   */
  play(playing: boolean): void;
  /** Resolves a conflict with the player's choice. */
  resolve(slot: string, keep: "local" | "remote"): void;
  stop(): void;
}

export interface SyncWorld {
  request(path: string, options?: ApiRequestOptions): Promise<ApiResult>;
  clock: Clock;
  /** Null in browsers without locks. */
  locks: Pick<LockManager, "request"> | null;
  isOffline(): boolean;
}

const pageWorld = (): SyncWorld => ({
  request: apiRequest,
  clock: systemClock,
  locks: pageLocks(),
  isOffline: isBrowserOffline,
});

/** Waits for further moves, to upload them together. */
const GATHER_MS = 4000;
const FIRST_RETRY_MS = 5000;
const LAST_RETRY_MS = 120_000;
const RESPONSE_LIMIT_MS = 15_000;

export function createProgressSync(
  token: string,
  onStatus: (status: SyncStatus) => void,
  startsPlaying: boolean,
  { request, clock, locks, isOffline }: SyncWorld = pageWorld(),
): ProgressSync {
  /** The account's id, or null until the server has returned it. */
  let scope = currentProgressScope();
  let slots: AccountSlots | null = null;
  let playing = startsPlaying;
  let stopped = false;
  let running = false;
  let pullWanted = !playing;
  /** The last of the server's revisions that was taken. */
  let cursor = 0;
  let cancelTimer: (() => void) | null = null;
  let failures = 0;
  /** No request before this time, because the server asked to wait. */
  let earliest = 0;

  function isAlive(): boolean {
    const isOurs = scope === null || currentProgressScope() === scope;
    return !stopped && sessionToken.get() === token && isOurs;
  }

  /** Reports an open conflict instead of any other state. */
  function report(state: "saved" | "idle" | "failed" | "pending"): void {
    if (!isAlive()) return;
    const conflict = slots?.conflict();
    onStatus(conflict ? { state: "conflict", ...conflict } : { state });
  }

  function schedule(ms: number): void {
    cancelTimer?.();
    cancelTimer = clock.after(Math.max(ms, earliest - clock.now()), () => {
      cancelTimer = null;
      void run();
    });
  }

  /**
   * Downloads new saves, then uploads changed ones. `leaving` means that the page may close any
   * moment.
   */
  async function run(leaving = false): Promise<void> {
    if (running || !isAlive() || isOffline()) return;
    if (clock.now() < earliest) {
      schedule(0);
      return;
    }
    running = true;
    try {
      openSlots();
      if (pullWanted && !playing && !leaving) {
        pullWanted = false;
        await pull();
      }
      const stored = await pushAll(leaving);
      failures = 0;
      report(stored ? "saved" : "idle");
    } catch (error) {
      waitAsAsked(error);
      pullWanted = true;
      report("failed");
      schedule(Math.min(LAST_RETRY_MS, FIRST_RETRY_MS * 2 ** failures));
      failures += 1;
    } finally {
      running = false;
    }
    if (cancelTimer || !isAlive()) return;
    if (pullWanted && !playing) schedule(0);
    else if (slots && slots.pending.size > 0) schedule(GATHER_MS);
  }

  function waitAsAsked(error: unknown): void {
    if (!(error instanceof SyncFailure)) return;
    earliest = Math.max(earliest, clock.now() + 1000 * error.retryAfter);
  }

  function openSlots(): void {
    if (slots || !scope) return;
    claimLocalProgress(scope, Object.keys(SLOT_GAME_IDS));
    slots = openAccountSlots(scope);
    notifyExplorationChange(null);
  }

  async function pull(): Promise<void> {
    for (let more = true; more; ) {
      const page = await pullSaves(request, cursor);
      if (!isAlive()) return;
      if (!scope) {
        setProgressScope(token, page.owner);
        scope = currentProgressScope();
      }
      if (scope !== page.owner) throw new SyncFailure("Progress owner changed");
      openSlots();
      const complete = await takeAll(page.saves);
      more = complete && page.more && page.saves.length > 0;
    }
  }

  /** Returns false if one of the games was open in a tab. Its save is requested again later. */
  async function takeAll(saves: readonly ServerSave[]): Promise<boolean> {
    let complete = true;
    for (const save of saves) {
      if (save.revision <= cursor) throw new SyncFailure("Invalid progress revision");
      if (!(await takeWhileClosed(save))) complete = false;
      if (!isAlive()) return false;
      if (complete) cursor = save.revision;
    }
    return complete;
  }

  async function takeWhileClosed(save: ServerSave): Promise<boolean> {
    const take = () => {
      try {
        if (isAlive()) slots?.take(save);
      } catch {
        // One unusable save doesn't block the others.
        report("failed");
      }
    };
    if (locks && save.slot in SLOT_GAME_IDS) {
      return locks.request(lockNameOf(save.slot), { ifAvailable: true }, (lock) => {
        if (lock) take();
        return lock !== null;
      });
    }
    take();
    return true;
  }

  /** Returns whether the server has stored anything new. */
  async function pushAll(leaving: boolean): Promise<boolean> {
    if (!slots) return false;
    const { pending, push } = slots;
    let stored = false;
    let failure: unknown = null;
    // A copy, because failed saves go back into the set.
    for (const slot of [...pending]) {
      pending.delete(slot);
      try {
        const isStored = await push(slot, async (save) => {
          const answer = await pushSave(leaving ? limitedRequest : request, save, leaving);
          return isAlive() ? answer : null;
        });
        if (isStored) stored = true;
      } catch (error) {
        pending.add(slot);
        failure ??= error;
        waitAsAsked(error);
        if (isOffline() || clock.now() < earliest) break;
      }
      if (!isAlive()) return false;
    }
    if (failure) throw failure;
    return stored;
  }

  /**
   * Requests that may outlive the page have no time limit of their own. If the page stays, one
   * without a response would block all later runs.
   */
  function limitedRequest(path: string, options?: ApiRequestOptions): Promise<ApiResult> {
    const tooLate = new Promise<ApiResult>((resolve) =>
      clock.after(RESPONSE_LIMIT_MS, () => resolve(NO_ANSWER)),
    );
    return Promise.race([request(path, options), tooLate]);
  }

  function refresh(): void {
    pullWanted = true;
    void run();
  }

  function followOtherTab(storageKey: string | null): void {
    const slot = slotKeyOfStorageKey(storageKey);
    if (!slots || slot === null || slot === storageKey || !(slot in SLOT_GAME_IDS)) return;
    if (slots.forget(slot)) cursor = 0;
    slots.pending.add(slot);
    refresh();
  }

  function flush(): void {
    if (slots && slots.pending.size > 0) void run(true);
  }

  const { document, window } = globalThis;
  const stops = [
    onProgressWrite((slot) => {
      if (!isAlive()) return;
      slots?.pending.add(slot);
      // Some games are saved only when the page is hidden, so upload those at once.
      if (document?.hidden) flush();
      else if (!cancelTimer) schedule(GATHER_MS);
    }),
    onBecomeVisible(refresh),
    listenTo(window, "online", refresh),
    listenTo(window, "pagehide", flush),
    listenTo(document, "visibilitychange", () => {
      if (document.hidden) flush();
    }),
    listenTo(window, "storage", (event) => followOtherTab((event as StorageEvent).key)),
  ];
  if (scope || !playing) schedule(0);

  return {
    refresh,
    play(next) {
      const ends = playing && !next;
      playing = next;
      if (ends) refresh();
    },
    resolve(slot, keep) {
      if (playing || !slots || !isAlive()) return;
      if (slots.choose(slot, keep)) report("pending");
      else cursor = 0;
      refresh();
    },
    stop() {
      stopped = true;
      cancelTimer?.();
      for (const stop of stops) stop();
    },
  };
}
