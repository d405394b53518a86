/** A frame with more work than this would come late, so the rest of the queue waits for the next one. */
const LONG_MS = 2;
let busyAfter = 0;
/** In the order of the calls, also where a run had to wait for a later frame. */
const queue: (() => void)[] = [];

/**
 * Runs `run` after the next paint, for work that would force a layout before it, such as giving the focus.
 * Several runs are spread over frames. Returns a function that cancels it.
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
      // Asks for another frame, in which the rest of the queue comes first.
      if (queue.length > 0) afterPaint(() => {});
    }),
  );
  return () => {
    task = null;
  };
}

/** Keeps only the last of several runs, as for words that each change would write anew. */
export interface LatestAfterPaint {
  (run: () => void): void;
  /** Runs it now instead of after the paint. */
  flush(): void;
}

/** Runs the last function it was given after the next paint. */
export function latestAfterPaint(): LatestAfterPaint {
  let latest: (() => void) | null = null;
  const flush = () => {
    const run = latest;
    // Before it runs: should it throw, it must not be tried again.
    latest = null;
    run?.();
  };
  const put = (run: () => void) => {
    if (!latest) afterPaint(flush);
    latest = run;
  };
  return Object.assign(put, { flush });
}
