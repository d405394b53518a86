import type { Table } from "./table";

/**
 * Keeps whoever plays by keyboard in the dock while its buttons change. Called before they do; what it
 * answers is called after, with the button of the next step. While that is disabled, as on another
 * player's turn, the focus is owed until it can be pressed.
 *
 *     const passFocus = holdFocus(this, this.els.hud!);
 *     renderButtons();
 *     passFocus(this.els.roll);
 */
export function holdFocus(
  table: Table,
  dock: HTMLElement,
): (next: HTMLElement | null | undefined) => void {
  const page = dock.ownerDocument;
  const before = page.activeElement;
  // The screen around the table gives the board the focus that nothing else has.
  const isIdle = before === page.body || before === table.els.board;
  const isHere = dock.contains(before) || (isIdle && dock.dataset.focus === "owed");
  return (next) => {
    const now = page.activeElement;
    const isLost = isHere && !(now && dock.contains(now) && canBePressed(now));
    const takes = !!next && canBePressed(next);
    dock.dataset.focus = isLost && !takes ? "owed" : "";
    if (isLost && takes) next.focus({ preventScroll: true });
  };
}

/** A button that has just been hidden keeps the focus until the next frame. */
export const canBePressed = (element: Element) =>
  !(element as HTMLButtonElement).disabled && !element.closest("[hidden]");
