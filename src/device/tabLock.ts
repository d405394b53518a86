/** For a saved table, which may be open in only one tab. */
export interface TabLockHandlers {
  /** True once the table has closed. Then nothing may start any more. */
  disposed(): boolean;
  /** This tab has the lock. */
  run(): void | Promise<void>;
  /** Another tab has the lock. */
  conflict(): void;
  failed(error: unknown): void;
}

type Locks = Pick<LockManager, "request">;

/**
 * The last request for each key in this page. A second table waits until the first one has released
 * its lock.
 */
const lastHolds = new Map<string, Promise<void>>();

/** Null in browsers without locks. */
export function pageLocks(): LockManager | null {
  return globalThis.navigator?.locks ?? null;
}

/**
 * Calls `run` once this tab has the lock. Returns a function that releases it. `disposed` must
 * return true before that function is called, because a pending request checks nothing else.
 */
export function holdTabLock(
  key: string,
  handlers: TabLockHandlers,
  locks: Locks | null = pageLocks(),
): () => void {
  const { disposed, run, conflict, failed } = handlers;

  async function attempt(step: () => unknown): Promise<void> {
    try {
      await step();
    } catch (error) {
      if (!disposed()) failed(error);
    }
  }

  if (!locks) {
    void attempt(run);
    return () => {};
  }

  let release = () => {};
  let isRunning = false;
  async function whileHeld(lock: Lock | null): Promise<void> {
    if (!lock) {
      if (!disposed()) conflict();
      return;
    }
    if (disposed()) return;
    const released = new Promise<void>((resolve) => {
      release = resolve;
    });
    if (!isRunning) await run();
    isRunning = true;
    if (!disposed()) await released;
  }

  /**
   * Some browsers take the lock away from a suspended page. When the page resumes, it requests the
   * lock again.
   */
  async function request(): Promise<void> {
    try {
      await locks!.request(key, { ifAvailable: true }, whileHeld);
    } catch (error) {
      if (!isRunning || disposed() || (error as Error)?.name !== "AbortError") throw error;
      await request();
    }
  }

  const previous = lastHolds.get(key) ?? Promise.resolve();
  const hold = previous.then(() =>
    attempt(async () => {
      if (!disposed()) await request();
    }),
  );
  lastHolds.set(key, hold);
  void hold.then(() => {
    if (lastHolds.get(key) === hold) lastHolds.delete(key);
  });
  return () => release();
}
