/** After so much work the rest waits for the next paint, or that would be late. */
const SHARE_MS = 3;
const MOST_PAINTS = 3;

/** The frame that was painted last, and what has been done since. */
let painted = 0;
let spentMs = 0;

/**
 * Does this once what has just been drawn is on the screen. For what makes the browser lay out the whole
 * page, such as giving the focus: before that, it would have to do so twice. Much of it is spread over
 * several frames. Answers how to call it off.
 */
export function afterPaint(run: () => void): () => void {
  let isOff = false;
  const wait = (paints: number) =>
    requestAnimationFrame((paintedAt) => {
      setTimeout(() => {
        if (isOff) return;
        if (painted !== paintedAt) spentMs = 0;
        painted = paintedAt;
        if (spentMs > SHARE_MS && paints < MOST_PAINTS) {
          wait(paints + 1);
          return;
        }
        const begun = performance.now();
        run();
        spentMs += performance.now() - begun;
      });
    });
  wait(1);
  return () => {
    isOff = true;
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
