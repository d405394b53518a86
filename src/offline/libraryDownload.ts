import { askWorker } from "@/core/askWorker";
import { type Clock, systemClock } from "@/core/clock";
import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { hasGoodConnection } from "@/core/connection/goodConnection";
import { LIBRARY_UPDATED_EVENT, listenTo, raise } from "@/core/events";
import { isRecord } from "@/core/isRecord";
import { isCount } from "@/core/numbers";
import { foregroundHeld, onForegroundChange } from "@/core/update/foregroundHold";
import { type LibraryProgress, setLibraryProgress } from "@/core/update/libraryProgress";

/** The result of one round. `remaining` is -1 if the round failed. */
export interface LibraryRound {
  ready: boolean;
  remaining: number;
  total: number;
  /** The service worker has another build, because an update is in progress. */
  otherBuild: boolean;
  isStorageFull: boolean;
}

export interface DownloadWorld {
  clock: Clock;
  /**
   * True if the page is online and visible, the connection is good, and no screen needs it for
   * itself.
   */
  allowed(): boolean;
  round(): Promise<LibraryRound>;
  showProgress(progress: LibraryProgress): void;
  /** The stored files may have changed. */
  stored(): void;
}

export interface LibraryDownload {
  /** Call this when the result of `allowed` may have changed. */
  wake(): void;
  /** Call this on user input. Pauses the download for a moment. */
  touched(): void;
}

const WAKE_MS = 3000;
const NEXT_ROUND_MS = 500;
const AFTER_TOUCH_MS = 2000;
const LOOK_AGAIN_MS = 300_000;
const FIRST_RETRY_MS = 30_000;
const ROUND_LIMIT_MS = 90_000;
const IDLE: LibraryProgress = { phase: "idle", done: 0, total: 0 };

/**
 * Lets the service worker download all games for offline play. It works in short rounds, so that it
 * doesn't slow down the player's own requests.
 */
export function createLibraryDownload(world: DownloadWorld): LibraryDownload {
  let progress = IDLE;
  let retryMs = FIRST_RETRY_MS;
  let touchedAt = -AFTER_TOUCH_MS;
  let running = false;
  let cancel = () => {};

  const setProgress = (next: LibraryProgress) => {
    progress = next;
    world.showProgress(next);
  };

  function schedule(delayMs: number): void {
    cancel();
    const allowed = world.allowed();
    if (progress.phase === "preparing" || progress.phase === "waiting") {
      setProgress({ ...progress, phase: allowed ? "preparing" : "waiting" });
    }
    if (allowed) cancel = world.clock.after(delayMs, () => void run());
  }

  async function run(): Promise<void> {
    if (running || !world.allowed()) return;
    if (world.clock.now() - touchedAt < AFTER_TOUCH_MS) return schedule(AFTER_TOUCH_MS);
    running = true;
    if (progress.phase === "idle") setProgress({ ...progress, phase: "preparing" });
    const { ready, remaining, total, otherBuild, isStorageFull } = await world.round();
    running = false;
    if (otherBuild) {
      if (progress.phase !== "ready") setProgress(IDLE);
      schedule(retryMs);
    } else if (remaining >= 0) {
      const all = Math.max(total, remaining);
      setProgress({ phase: ready ? "ready" : "preparing", done: all - remaining, total: all });
      world.stored();
      retryMs = FIRST_RETRY_MS;
      schedule(ready ? LOOK_AGAIN_MS : NEXT_ROUND_MS);
    } else {
      schedule(retryMs);
      if (progress.phase !== "ready") {
        setProgress({ ...progress, phase: isStorageFull ? "full" : "waiting" });
      }
      retryMs = Math.min(retryMs * 2, LOOK_AGAIN_MS);
    }
  }

  return {
    wake: () => schedule(WAKE_MS),
    touched() {
      touchedAt = world.clock.now();
    },
  };
}

/** Downloads the files of this page's build while the page is open. */
export function startLibraryDownload(build: string): void {
  const download = createLibraryDownload({
    clock: systemClock,
    allowed: () =>
      !isBrowserOffline() &&
      document.visibilityState === "visible" &&
      hasGoodConnection() &&
      !foregroundHeld(),
    round: () => requestLibraryRound(build),
    showProgress: setLibraryProgress,
    stored: () => raise(LIBRARY_UPDATED_EVENT),
  });
  const wake = () => {
    navigator.serviceWorker.controller?.postMessage({ type: "CLIENT_BUILD", build });
    download.wake();
  };
  wake();
  for (const name of ["online", "offline", "focus"]) listenTo(window, name, wake);
  for (const name of ["pointerdown", "keydown"]) listenTo(window, name, download.touched, true);
  listenTo(document, "visibilitychange", wake);
  listenTo(navigator.serviceWorker, "controllerchange", wake);
  onForegroundChange(wake);
}

export async function requestLibraryRound(build: string): Promise<LibraryRound> {
  const reply = await askWorker({ type: "CACHE_LIBRARY", build }, ROUND_LIMIT_MS).catch(() => null);
  return readRound(reply, build);
}

export function readRound(reply: unknown, build: string): LibraryRound {
  const failed = {
    ready: false,
    remaining: -1,
    total: 0,
    otherBuild: false,
    isStorageFull: isRecord(reply) && reply.isStorageFull === true,
  };
  if (!isRecord(reply)) return failed;
  if (typeof reply.build === "string" && reply.build !== build)
    return { ...failed, otherBuild: true };
  const { ready, remaining, total } = reply;
  if (typeof ready !== "boolean" || !isCount(remaining)) return failed;
  const all = isCount(total) && total >= remaining ? total : 0;
  return { ...failed, ready: ready && remaining === 0, remaining, total: all };
}
