import { onBecomeVisible } from "../appActivity";
import { type Clock, systemClock } from "../clock";
import { isBrowserOffline } from "../connection/connectivityContext";
import { listenTo } from "../events";

export type ReadOutcome<T> =
  { ok: true; value: T } | { ok: false; status: number; retryAfter?: number };

export interface ReadRecoveryStatus {
  /** A cycle of quick retries runs. */
  pending: boolean;
  /** Retries go on in the background. */
  recovering: boolean;
  /** Pressing "try again" would start a read now. */
  retryAvailable: boolean;
}

export interface ReadRecoveryOptions<T> {
  read(): Promise<ReadOutcome<T>>;
  /** Gets the outcome of a whole cycle: the value, or the failure that no quick retry mended. */
  receive(outcome: ReadOutcome<T>): void;
  changed(status: ReadRecoveryStatus): void;
  /** False while reading makes no sense, beside a hidden page and a browser without network. */
  available?(): boolean;
  /** Goes on in the background after a cycle has failed. */
  retryWhileFailed?: boolean;
}

export interface ReadRecovery {
  /** Starts a cycle, unless one runs or the server asked to wait. */
  retry(): void;
  /** Goes on where a hidden page or a lost network stopped it; `force` skips the background wait. */
  resume(force?: boolean): void;
  dispose(): void;
}

const SHORT_DELAYS_MS = [1000, 3000];
const CYCLE_MS = 30_000;
const BACKGROUND_MS = 30_000;

/** Whether the same request may well be answered another time; 0 stands for no answer. */
export function isRetryable(status: number | null): boolean {
  return status !== null && RETRYABLE.includes(status);
}

const RETRYABLE = [0, 408, 429, 500, 502, 503, 504];

/** What the recovery knows of the page. */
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

/** Reads with retries: a few quick ones, then, when asked, patient ones in the background. */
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
  /** No read before this time: our own pace, and what the server asked for. */
  let earliest = 0;
  let serverWait = 0;
  let lastFailure: number | null = null;
  let cancelAttempt = () => {};
  let cancelReport = () => {};

  const canRun = () => usable() && (options.available?.() ?? true);

  function report(): void {
    if (disposed) return; // whoever received the outcome may have left with it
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

  /** Takes the outcome in; false when a quick retry follows instead of a report. */
  function settle(outcome: ReadOutcome<T>): boolean {
    if (outcome.ok) {
      lastFailure = null;
      serverWait = 0;
      recovering = false;
      return true;
    }
    const now = clock.now();
    const { status, retryAfter = 0 } = outcome;
    const asked = Number.isFinite(retryAfter) ? retryAfter * 1000 : 0;
    lastFailure = status;
    serverWait = now + asked;

    const delay = SHORT_DELAYS_MS[retries];
    const fits = delay !== undefined && now + Math.max(delay, asked) <= cycleEnd;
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
