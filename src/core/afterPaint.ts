/**
 * Does this once what has just been drawn is on the screen. For what makes the browser lay out the whole
 * page, such as giving the focus: before that, it would have to do so twice. Answers how to call it off.
 */
export function afterPaint(run: () => void): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const frame = requestAnimationFrame(() => {
    timer = setTimeout(run);
  });
  return () => {
    cancelAnimationFrame(frame);
    clearTimeout(timer);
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
