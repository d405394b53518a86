import type { Table } from "./table";

/** Marks elements outside the canvas on which a drag may start too. */
export const SURFACE = { "data-table-space": "" };

/** Screen readers announce the text of this element when it changes. */
export function liveRegion(table: Table, className: string, name: string): HTMLElement {
  const attrs = { "data-el": name, role: "status", "aria-live": "polite" };
  return table.el("div", { className, attrs });
}
