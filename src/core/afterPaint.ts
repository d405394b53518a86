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
