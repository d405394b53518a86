import { afterPaint } from "@/core/defer/afterPaint";
import type { Table } from "./table";

/**
 * Keeps whoever plays by keyboard in the dock while its buttons change. Called before they do; what
 * it answers is called after, with the button of the next step. While that is disabled, as on
 * another player's turn, the focus is owed until it can be pressed.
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
  const isIdle = () => [page.body, table.els.board].includes(page.activeElement as HTMLElement);
  const isOwed = isIdle() && dock.dataset.focus === "owed";
  const isHere = dock.contains(before) || isOwed;
  return (next) => {
    const now = page.activeElement;
    const isLost = isHere && !(now && dock.contains(now) && canBePressed(now));
    const takes = !!next && canBePressed(next);
    dock.dataset.focus = isLost ? "owed" : "";
    awaited.get(dock)?.();
    if (!isLost || !takes) return;
    // To lay out the page in the frame of a move would hold it up.
    const pay = () => {
      const focused = page.activeElement;
      const isFree = isIdle() || (dock.contains(focused) && !canBePressed(focused!));
      if (!isFree || !canBePressed(next)) return;
      dock.dataset.focus = "";
      next.focus({ preventScroll: true });
    };
    awaited.set(dock, afterPaint(pay));
  };
}

/** How to call off the focus that a dock is about to get. */
const awaited = new WeakMap<HTMLElement, () => void>();

/** A button that has just been hidden keeps the focus until the next frame. */
export const canBePressed = (element: Element) =>
  !(element as HTMLButtonElement).disabled && !element.closest("[hidden]");
