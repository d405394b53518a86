/** What happens to a table that may be open in one tab only. */
export interface TabLockHandlers {
  /** The table has left; nothing more may start. */
  disposed(): boolean;
  /** The table is ours. */
  run(): void | Promise<void>;
  /** Another tab holds it. */
  conflict(): void;
  failed(error: unknown): void;
}

type Locks = Pick<LockManager, "request">;

/** The last hold of each key in this page, so that a second table waits for the first to let go. */
const lastHolds = new Map<string, Promise<void>>();

/** The browser's cross-tab locks, or null where there are none. */
export function pageLocks(): LockManager | null {
  return globalThis.navigator?.locks ?? null;
}

/**
 * Runs a saved table while this tab alone holds it, and answers how to let go. Make `disposed`
 * true before letting go: a hold not yet granted learns of it only there.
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

  /** WebKit takes locks away from a page that it puts aside. Brought back, the page takes it again. */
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
