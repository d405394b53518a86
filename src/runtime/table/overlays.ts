import { el } from "./elements";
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
