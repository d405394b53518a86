import { afterPaint } from "@/core/defer/afterPaint";
import { registerInPage } from "@/core/inPageLayer";
import { fitToViewport } from "@/core/viewportFit";
import { setHtml } from "../../markup";
import { canBePressed } from "../dockFocus";
import type { Table } from "../table";
import { focusableIn } from "./focusable";
import { redraw } from "./redraw";
import { reportDialog } from "./reportDialog";
import { noteLayerChange } from "./secondTap";

/** Attributes of an open dialog. They are removed when it closes. */
const DIALOG_ATTRIBUTES = [
  "role",
  "aria-modal",
  "aria-label",
  "data-close-action",
  "tabindex",
  "popover",
  "data-subject",
];

/**
 * Opens a layer as a modal dialog. `closeAction` is the action of the button that Escape presses.
 */
export function showOverlay(
  table: Table,
  name: string,
  content: string | Element,
  closeAction: string,
): void {
  const layer = table.els[name];
  if (!layer) return;
  fill(table, layer, name, content, closeAction);
  focusFirst(layer);
}

function fill(
  table: Table,
  layer: HTMLElement,
  name: string,
  content: string | Element,
  closeAction: string,
): void {
  const focused = table.doc().activeElement;
  if (focused instanceof HTMLElement && !layer.contains(focused)) {
    table.overlayFocus.set(name, focused);
  }
  if (typeof content === "string") setHtml(layer, content);
  else layer.replaceChildren(content);
  const title = layer.querySelector("h3")?.textContent?.trim();
  const attributes = {
    role: "dialog",
    "aria-modal": "true",
    "aria-hidden": "false",
    "data-close-action": closeAction,
    tabindex: "-1",
    ...(title ? { "aria-label": title } : {}),
  };
  for (const [key, value] of Object.entries(attributes)) layer.setAttribute(key, value);
  layer.classList.add("qeb-open");
  noteLayerChange();
  if (!backEntries.has(layer)) {
    const remove = registerInPage({ depth: 0, close: () => dismiss(table, layer) });
    // The table can be unmounted while its layer is open.
    backEntries.set(layer, table.endWithTable(remove));
  }
  reportDialog(table);
}

/** Removes an open layer from the stack of layers that the phone's Back button closes. */
const backEntries = new WeakMap<HTMLElement, () => void>();

function focusFirst(layer: HTMLElement): void {
  const first = layer.querySelector<HTMLElement>("[autofocus]") ?? focusableIn(layer)[0];
  (first ?? layer).focus();
}

/** Focuses the top dialog, if it couldn't take the focus while the shell covered the table. */
export function focusDialog(table: Table): void {
  const dialog = topDialog(table);
  if (dialog && !dialog.contains(table.doc().activeElement)) focusFirst(dialog);
}

function topDialog(table: Table): HTMLElement | undefined {
  const dialogs = table.root?.querySelectorAll<HTMLElement>('.qeb-results.qeb-open[role="dialog"]');
  return dialogs?.[dialogs.length - 1];
}

export function closeOverlay(table: Table, name: string): void {
  const layer = table.els[name];
  if (!layer) return;
  if (layer.classList.contains("qeb-open")) noteLayerChange();
  layer.classList.remove("qeb-open");
  for (const ends of [backEntries, keyboardFits]) {
    ends.get(layer)?.();
    ends.delete(layer);
  }
  layer.setAttribute("aria-hidden", "true");
  for (const attribute of DIALOG_ATTRIBUTES) layer.removeAttribute(attribute);
  layer.replaceChildren();
  const focus = table.overlayFocus.get(name);
  table.overlayFocus.delete(name);
  reportDialog(table);
  if (focus?.isConnected) focus.focus();
}

/** Shows a card in the sheet that also shows the rules. */
export function showSheet(table: Table, content: string | Element): void {
  if (!table.els.sheet) {
    table.addOverlayLayer("sheet");
    table.refreshEls();
  }
  const sheet = table.els.sheet!;
  // The first browsers with popovers throw if it is already shown.
  const rises =
    table.host?.chrome === "platform" && !!sheet.showPopover && !sheet.matches(":popover-open");
  // This forces a layout, which is cheaper before the sheet is filled.
  if (rises) raise(table, sheet);
  sheet.removeAttribute("data-subject");
  fill(table, sheet, "sheet", content, "close-sheet");
  // These would force further layouts, so they wait for the next paint.
  afterPaint(() => focusDialog(table));
  afterPaint(() => {
    const isOpen = sheet.classList.contains("qeb-open");
    if (!rises || !isOpen || !sheet.isConnected || keyboardFits.has(sheet)) return;
    keyboardFits.set(sheet, table.endWithTable(fitToViewport(sheet)));
  });
}

/** Shows a card in the sheet. If a card about the same subject is open, updates that one. */
export function showPane(table: Table, card: HTMLElement, subject: string): void {
  const { sheet } = table.els;
  const isOpen = sheet?.classList.contains("qeb-open") === true;
  const shown = sheet?.firstElementChild;
  if (sheet && shown && isOpen && sheet.dataset.subject === subject) {
    redrawWithFocus(sheet, shown, card);
    return;
  }
  // The sheet is already open, so the new card appears without an animation.
  if (isOpen) card.classList.add("qeb-results-card--steady");
  showSheet(table, card);
  table.els.sheet!.dataset.subject = subject;
}

/** Keeps the focus. If the focused button is gone, focuses the one that closes the sheet. */
function redrawWithFocus(sheet: HTMLElement, shown: Element, card: HTMLElement): void {
  const page = sheet.ownerDocument;
  const focused = page.activeElement;
  const isWithin = focused instanceof HTMLElement && sheet.contains(focused);
  card.classList.toggle(
    "qeb-results-card--steady",
    shown.classList.contains("qeb-results-card--steady"),
  );
  redraw(shown, card);
  const title = shown.querySelector("h3")?.textContent?.trim();
  if (title) sheet.setAttribute("aria-label", title);
  if (!isWithin) return;
  if (page.activeElement === focused && canBePressed(focused)) return;
  const { key } = focused.dataset;
  const stops = focusableIn(sheet);
  const next =
    stops.find((stop) => stop === focused || (key && stop.dataset.key === key)) ??
    stops.find((stop) => stop.dataset.action === sheet.dataset.closeAction);
  (next ?? sheet).focus({ preventScroll: true });
}

/** Stops fitting a layer to the space above the on-screen keyboard. */
const keyboardFits = new WeakMap<HTMLElement, () => void>();

/** In a shell the sheet covers the whole screen, like the shell's own sheets. */
function raise(table: Table, layer: HTMLElement): void {
  layer.popover = "manual";
  layer.showPopover();
  layer.onclick = ({ target }) => {
    if (target === layer) dismiss(table, layer);
  };
}

/** Escape closes the top dialog, and Tab stays within it. */
export function handleKey(table: Table, event: KeyboardEvent): void {
  const dialog = topDialog(table);
  if (!dialog) return;
  if (event.key === "Escape") {
    event.preventDefault();
    dismiss(table, dialog);
  } else if (event.key === "Tab") {
    event.preventDefault();
    moveFocus(dialog, event.shiftKey);
  }
}

/** Presses the dialog's own button, so that the game knows. The layer closes in any case. */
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
