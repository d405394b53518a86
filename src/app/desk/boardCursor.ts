/**
 * A board is one canvas, all of which is the same to the browser. Its cells for keyboards know where they lie
 * and whether they can be played: over those the mouse gets a hand.
 */
document.addEventListener("pointermove", ({ target, clientX, clientY, buttons }) => {
  // What is being dragged stays in the hand.
  if (!(target instanceof HTMLCanvasElement) || buttons !== 0) return;
  const cells = [...(target.parentElement?.querySelectorAll<HTMLElement>(".qeb-target") ?? [])];
  if (cells.length === 0) return;
  const board = target.getBoundingClientRect();
  const x = (100 * (clientX - board.left)) / board.width;
  const y = (100 * (clientY - board.top)) / board.height;
  const isPlayable = cells.some(
    ({ style, ariaDisabled }) =>
      ariaDisabled !== "true" &&
      isWithin(x, style.left, style.width) &&
      isWithin(y, style.top, style.height),
  );
  // Boards on which one drags keep the browser from scrolling.
  const hand = getComputedStyle(target).touchAction === "none" ? "grab" : "pointer";
  target.style.cursor = isPlayable ? hand : "default";
});

/** Both are percentages of the board. */
function isWithin(at: number, start: string, size: string): boolean {
  const first = Number.parseFloat(start);
  return at >= first && at < first + Number.parseFloat(size);
}
