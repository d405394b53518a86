import { focusableIn } from "./focusable";
import { closeOverlay } from "./overlays";
import type { Table } from "./table";

/** Keys inside the table: a held key presses once, Escape closes a dialog, Tab stays within it. */
export function handleTableKey(table: Table, event: KeyboardEvent): void {
  const pressesButton = event.key === "Enter" || event.key === " ";
  if (event.repeat && pressesButton && isButton(event.target)) {
    event.preventDefault();
    event.stopPropagation();
    return;
  }
  const dialogs = table.root?.querySelectorAll<HTMLElement>('.qeb-results.qeb-open[role="dialog"]');
  const dialog = dialogs?.[dialogs.length - 1];
  if (!dialog) return;
  if (event.key === "Escape") {
    event.preventDefault();
    dismiss(table, dialog);
  } else if (event.key === "Tab") {
    event.preventDefault();
    moveFocus(dialog, event.shiftKey);
  }
}

function isButton(target: EventTarget | null): boolean {
  return target instanceof Element && target.closest('button, [role="button"]') !== null;
}

/** The dialog's own button closes it, so that the game hears of it; the layer goes in any case. */
function dismiss(table: Table, dialog: HTMLElement): void {
  const { closeAction, el } = dialog.dataset;
  const buttons = [...dialog.querySelectorAll<HTMLElement>("button[data-action]")];
  buttons.find((button) => button.dataset.action === closeAction)?.click();
  if (dialog.classList.contains("qeb-open") && el) closeOverlay(table, el);
}

function moveFocus(dialog: HTMLElement, back: boolean): void {
  const stops = focusableIn(dialog);
  if (stops.length === 0) {
    dialog.focus();
    return;
  }
  const at = stops.indexOf(dialog.ownerDocument.activeElement as HTMLElement);
  const next = back ? (at <= 0 ? stops.length - 1 : at - 1) : (at + 1) % stops.length;
  stops[next]!.focus();
}
