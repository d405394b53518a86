import type { BaseGameModule } from "./baseGameModule";
import { focusableIn } from "./focusable";
import { setHtml } from "./markup";

/** The events that make up a press, on the canvas and on what lies over it. */
export const GESTURE_EVENTS = ["mousedown", "mouseup", "touchstart", "touchend"] as const;

/** A closed layer over the table, through which no press reaches what lies below. */
export function overlayLayer(
  table: BaseGameModule,
  attrs: Readonly<Record<string, string>>,
): HTMLElement {
  const layer = table.el("div", { className: "qeb-results", attrs });
  for (const event of GESTURE_EVENTS) {
    layer.addEventListener(event, (press) => press.stopPropagation(), { passive: true });
  }
  return layer;
}

/** Opens a layer as a modal dialog. `closeAction` names the button that Escape presses. */
export function showOverlay(
  table: BaseGameModule,
  name: string,
  content: string | Element,
  closeAction: string,
): void {
  const layer = table.els[name];
  if (!layer) return;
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
  table.reportDialog();
  const first = layer.querySelector<HTMLElement>("[autofocus]") ?? focusableIn(layer)[0];
  (first ?? layer).focus();
}

export function closeOverlay(table: BaseGameModule, name: string): void {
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
  table.reportDialog();
  if (focus?.isConnected) focus.focus();
}

/** Tells the host when the first layer opens and when the last one closes. */
export function reportDialog(table: BaseGameModule): void {
  const open = table.gameLayerOpen();
  if (open === table.dialogReported) return;
  table.dialogReported = open;
  table.host?.dialogChanged?.(open);
  table.host?.refreshPresentation();
}
