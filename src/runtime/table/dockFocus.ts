import { afterPaint } from "@/core/defer/afterPaint";
import type { Table } from "./table";

/**
 * Keeps the keyboard focus in the dock while its buttons change. Call this before the change, and
 * the returned function after it, with the button for the next step. If that button is disabled,
 * for example during another player's turn, it gets the focus as soon as it is enabled.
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
  // The shell focuses the board if nothing else has the focus.
  const isIdle = () => [page.body, table.els.board].includes(page.activeElement as HTMLElement);
  const isOwed = isIdle() && dock.dataset.focus === "owed";
  const isHere = dock.contains(before) || isOwed;
  return (next) => {
    const now = page.activeElement;
    const isLost = isHere && !(now && dock.contains(now) && canBePressed(now));
    const takes = !!next && canBePressed(next);
    dock.dataset.focus = isLost ? "owed" : "";
    pendingFocus.get(dock)?.();
    if (!isLost || !takes) return;
    // Setting the focus forces a layout, which would delay the frame of a move.
    const giveFocus = () => {
      const focused = page.activeElement;
      const isFree = isIdle() || (dock.contains(focused) && !canBePressed(focused!));
      if (!isFree || !canBePressed(next)) return;
      dock.dataset.focus = "";
      next.focus({ preventScroll: true });
    };
    pendingFocus.set(dock, afterPaint(giveFocus));
  };
}

/** Cancels the focus that a dock is about to get. */
const pendingFocus = new WeakMap<HTMLElement, () => void>();

/**
 * Also checks `hidden`, because a button that has just been hidden keeps the focus until the next
 * frame.
 */
export const canBePressed = (element: Element) =>
  !(element as HTMLButtonElement).disabled && !element.closest("[hidden]");
