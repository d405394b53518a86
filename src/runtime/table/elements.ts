import type { Table } from "./table";

/** Marks what belongs to the table's surface outside the canvas: drags may start there too. */
export const SURFACE = { "data-table-space": "" };

/** An element whose text is read out when it changes. */
export function region(table: Table, className: string, name: string): HTMLElement {
  const attrs = { "data-el": name, role: "status", "aria-live": "polite" };
  return table.el("div", { className, attrs });
}
