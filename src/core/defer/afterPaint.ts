/** After a task longer than this, the rest of the queue waits for the next frame. */
const LONG_MS = 2;
let busyAfter = 0;
/** Keeps the order of the calls when tasks wait for a later frame. */
const queue: (() => void)[] = [];

/**
 * Runs `run` after the next paint, for work that would force a layout before it, such as setting
 * the focus. Several runs are spread over frames. Returns a function that cancels it.
 */
export function afterPaint(run: () => void): () => void {
  let task: (() => void) | null = run;
  requestAnimationFrame((paint) =>
    setTimeout(() => {
      queue.push(() => task?.());
      while (queue.length > 0 && paint !== busyAfter) {
        const begun = performance.now();
        queue.shift()!();
        if (performance.now() - begun > LONG_MS) busyAfter = paint;
      }
      // Requests another frame for the rest of the queue.
      if (queue.length > 0) afterPaint(() => {});
    }),
  );
  return () => {
    task = null;
  };
}

export interface LatestAfterPaint {
  (run: () => void): void;
  /** Runs the pending function now instead of after the paint. */
  flush(): void;
}

/**
 * Returns a function that runs its argument after the next paint. Of several calls before the
 * paint, only the last one runs.
 */
export function latestAfterPaint(): LatestAfterPaint {
  let latest: (() => void) | null = null;
  const flush = () => {
    const run = latest;
    // Reset first, so that it isn't run again if it throws.
    latest = null;
    run?.();
  };
  const put = (run: () => void) => {
    if (!latest) afterPaint(flush);
    latest = run;
  };
  return Object.assign(put, { flush });
}
