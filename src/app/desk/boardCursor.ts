/**
 * A board is a single canvas, so CSS can't tell what is playable. The invisible buttons for
 * keyboard users have the positions, and the cursor is set from those.
 */
document.addEventListener("pointermove", ({ target, clientX, clientY, buttons }) => {
  // Keeps the cursor while dragging.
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
  // Boards with dragging have `touch-action: none`.
  const hand = getComputedStyle(target).touchAction === "none" ? "grab" : "pointer";
  target.style.cursor = isPlayable ? hand : "default";
});

/** Both values are percentages of the board. */
function isWithin(at: number, start: string, size: string): boolean {
  const first = Number.parseFloat(start);
  return at >= first && at < first + Number.parseFloat(size);
}
