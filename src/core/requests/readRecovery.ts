import { onBecomeVisible } from "../appActivity";
import { type Clock, systemClock } from "../clock";
import { isBrowserOffline } from "../connection/connectivityContext";
import { listenTo } from "../events";

export type ReadOutcome<T> =
  { ok: true; value: T } | { ok: false; status: number; retryAfter?: number; data?: unknown };

export interface ReadRecoveryStatus {
  /** The first read or one of its quick retries is running. */
  pending: boolean;
  /** Retries continue in the background. */
  recovering: boolean;
  /** A "try again" button would start a read now. */
  retryAvailable: boolean;
}

export interface ReadRecoveryOptions<T> {
  read(): Promise<ReadOutcome<T>>;
  /** Called once per cycle, with the value or the last failure. */
  receive(outcome: ReadOutcome<T>): void;
  changed(status: ReadRecoveryStatus): void;
  /** Returns false to pause reading. Hidden pages and lost networks pause it anyway. */
  available?(): boolean;
  /** Keeps retrying in the background after a failed cycle. */
  retryWhileFailed?: boolean;
}

export interface ReadRecovery {
  /** Starts a cycle, unless one is running or the server asked to wait. */
  retry(): void;
  /**
   * Continues after a pause. `force` skips the wait between background retries after a network
   * failure.
   */
  resume(force?: boolean): void;
  dispose(): void;
}

const SHORT_DELAYS_MS = [1000, 3000];
const CYCLE_MS = 30_000;
const BACKGROUND_MS = 30_000;

/** True if a later retry may succeed. Status 0 means that there was no response. */
export function isRetryable(status: number | null): boolean {
  return status !== null && RETRYABLE.includes(status);
}

const RETRYABLE = [0, 408, 429, 500, 502, 503, 504];

/**
 * Reads with a few quick retries, which wait while there is no network. Resolves to null if none
 * succeeds.
 */
export function readWithRetries<T>(read: () => Promise<T | null>): Promise<T | null> {
  return new Promise((resolve) => {
    const recovery = createReadRecovery<T>({
      async read() {
        const value = await read();
        return value === null ? { ok: false, status: 0 } : { ok: true, value };
      },
      receive(outcome) {
        recovery.dispose();
        resolve(outcome.ok ? outcome.value : null);
      },
      changed() {},
    });
    recovery.retry();
  });
}

export interface RecoveryWorld {
  clock: Clock;
  usable(): boolean;
  /** Calls back when the page may have become usable again. */
  onUsable(callback: () => void): () => void;
}

const page: RecoveryWorld = {
  clock: systemClock,
  usable: () => !globalThis.document?.hidden && !isBrowserOffline(),
  onUsable(callback) {
    const stops = [onBecomeVisible(callback), listenTo(globalThis.window, "online", callback)];
    return () => {
      for (const stop of stops) stop();
    };
  },
};

/**
 * Reads with a few quick retries, and then, with `retryWhileFailed`, with slow ones in the
 * background.
 */
export function createReadRecovery<T>(
  options: ReadRecoveryOptions<T>,
  { clock, usable, onUsable }: RecoveryWorld = page,
): ReadRecovery {
  let disposed = false;
  let reading = false;
  let pending = false;
  let recovering = false;
  let retries = 0;
  let cycleEnd = 0;
  /** No read before this time. */
  let earliest = 0;
  let serverWait = 0;
  let lastFailure: number | null = null;
  let cancelAttempt = () => {};
  let cancelReport = () => {};

  const canRun = () => usable() && (options.available?.() ?? true);

  function report(): void {
    if (disposed) return; // `receive` may have disposed of this
    const retryAvailable = !pending && !reading && clock.now() >= serverWait;
    options.changed({ pending, recovering, retryAvailable });
  }

  function retry(): void {
    if (disposed || reading || pending || clock.now() < serverWait) return;
    pending = true;
    recovering = false;
    retries = 0;
    cycleEnd = clock.now() + CYCLE_MS;
    earliest = 0;
    report();
    void attempt();
  }

  async function attempt(): Promise<void> {
    cancelAttempt();
    if (disposed || reading || !(pending || recovering) || !canRun()) return;
    const wait = Math.max(earliest, serverWait) - clock.now();
    if (wait > 0) {
      cancelAttempt = clock.after(wait, attempt);
      return;
    }

    reading = true;
    if (recovering) report();
    const outcome = await options.read().catch(() => ({ ok: false, status: -1 }) as const);
    reading = false;
    if (disposed) return;
    if (!settle(outcome)) return void attempt();

    pending = false;
    options.receive(outcome);
    report();
    cancelReport();
    if (serverWait > clock.now()) cancelReport = clock.after(serverWait - clock.now(), report);
    if (recovering) void attempt();
  }

  /** Returns false if a quick retry follows, and true if the outcome is to be reported. */
  function settle(outcome: ReadOutcome<T>): boolean {
    if (outcome.ok) {
      lastFailure = null;
      serverWait = 0;
      recovering = false;
      return true;
    }
    const now = clock.now();
    const { status, retryAfter = 0 } = outcome;
    const retryAfterMs = Number.isFinite(retryAfter) ? retryAfter * 1000 : 0;
    lastFailure = status;
    serverWait = now + retryAfterMs;

    const delay = SHORT_DELAYS_MS[retries];
    const fits = delay !== undefined && now + Math.max(delay, retryAfterMs) <= cycleEnd;
    if (pending && isRetryable(status) && fits) {
      retries += 1;
      earliest = now + delay;
      return false;
    }
    recovering = options.retryWhileFailed === true && isRetryable(status);
    earliest = now + BACKGROUND_MS;
    return true;
  }

  function resume(force = false): void {
    if (disposed || !canRun()) return;
    if (force && recovering && lastFailure === 0) earliest = 0;
    if (pending || recovering) void attempt();
    else if (isRetryable(lastFailure)) retry();
  }

  const stopWatching = onUsable(() => resume());

  return {
    retry,
    resume,
    dispose() {
      disposed = true;
      cancelAttempt();
      cancelReport();
      stopWatching();
    },
  };
}
