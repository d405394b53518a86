/** After work that takes so long, what else waits does so until the next paint, or that would be late. */
const LONG_MS = 2;
let busyAfter = 0;
/** What has been drawn, in its order: nothing may overtake what had to wait for longer. */
const queue: (() => void)[] = [];

/**
 * Does this once what has just been drawn is on the screen. For what makes the browser lay out the whole
 * page, such as giving the focus: before that, it would have to do so twice. Much of it is spread over
 * several frames. Answers how to call it off.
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
      // The rest comes after the next one, and before whatever is drawn by then.
      if (queue.length > 0) afterPaint(() => {});
    }),
  );
  return () => {
    task = null;
  };
}

/**
 * For words and buttons beside a moving board, which several changes at once would write several times:
 * each call takes the place of the one before, until what has been drawn is on the screen.
 */
export function latestAfterPaint(): (run: () => void) => void {
  let latest: (() => void) | null = null;
  return (run) => {
    if (!latest) {
      afterPaint(() => {
        const due = latest;
        latest = null;
        due?.();
      });
    }
    latest = run;
  };
}
