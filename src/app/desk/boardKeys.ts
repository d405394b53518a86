/** The arrow keys start on the board. Without this, players would have to press Tab first. */
document.addEventListener("keydown", (event) => {
  const { key, target, defaultPrevented } = event;
  // The board has the focus when its table has just opened.
  const isFree = target instanceof Element && target.matches("body, .qeb-board");
  if (defaultPrevented || !isFree || !key.startsWith("Arrow")) return;
  const cell = document.querySelector<HTMLElement>('.qeb-target:not([tabindex="-1"])');
  if (!cell) return;
  event.preventDefault();
  cell.focus();
});

const BARS = ".game-topbar, .game-action-bar, .solo-actions";

/** A click in the bars around a table leaves the focus on the board, so that its keys still work. */
document.addEventListener("mousedown", (event) => {
  const { target } = event;
  if (target instanceof Element && target.closest(BARS)) event.preventDefault();
});
