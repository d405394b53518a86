import { setHtml } from "../markup";
import { doc, el, refreshEls } from "./elements";
import { focusableIn } from "./focusable";
import type { Table } from "./table";

/** The events that make up a press, on the canvas and on what lies over it. */
export const GESTURE_EVENTS = ["mousedown", "mouseup", "touchstart", "touchend"] as const;

/** A closed layer over the table, through which no press reaches what lies below. */
export function overlayLayer(table: Table, attrs: Readonly<Record<string, string>>): HTMLElement {
  const layer = el(table, "div", { className: "qeb-results", attrs });
  for (const event of GESTURE_EVENTS) {
    layer.addEventListener(event, (press) => press.stopPropagation(), { passive: true });
  }
  return layer;
}

/** Adds an empty, closed layer of that `data-el` name. */
export function addOverlayLayer(table: Table, name: string): void {
  table.els.stage?.append(overlayLayer(table, { "data-el": name, "aria-hidden": "true" }));
}

/** Opens a layer as a modal dialog. `closeAction` names the button that Escape presses. */
export function showOverlay(
  table: Table,
  name: string,
  content: string | Element,
  closeAction: string,
): void {
  const layer = table.els[name];
  if (!layer) return;
  const focused = doc(table).activeElement;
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
  reportDialog(table);
  const first = layer.querySelector<HTMLElement>("[autofocus]") ?? focusableIn(layer)[0];
  (first ?? layer).focus();
}

export function closeOverlay(table: Table, name: string): void {
  const layer = table.els[name];
  if (!layer) return;
  layer.classList.remove("qeb-open");
  layer.setAttribute("aria-hidden", "true");
  for (const attribute of ["role", "aria-modal", "aria-label", "data-close-action", "tabindex"]) {
    layer.removeAttribute(attribute);
  }
  layer.replaceChildren();
  const focus = table.overlayFocus.get(name);
  table.overlayFocus.delete(name);
  reportDialog(table);
  if (focus?.isConnected) focus.focus();
}

/** Shows markup in the layer that every game has for its rules. */
export function showSheet(table: Table, html: string): void {
  if (!table.els.sheet) {
    addOverlayLayer(table, "sheet");
    refreshEls(table);
  }
  showOverlay(table, "sheet", html, "close-sheet");
}

export function gameLayerOpen({ els }: Table): boolean {
  return Object.values(els).some((element) => element?.classList.contains("qeb-open"));
}

/** A layer of the game is open, or a dialog of the screen around it. */
export function overlayOpen(table: Table): boolean {
  return !!table.root?.closest("[inert]") || gameLayerOpen(table);
}

/** Tells the host when the first layer opens and when the last one closes. */
export function reportDialog(table: Table): void {
  const open = gameLayerOpen(table);
  if (open === table.dialogReported) return;
  table.dialogReported = open;
  table.host?.dialogChanged?.(open);
  table.host?.refreshPresentation();
}
