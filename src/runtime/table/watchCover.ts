import type { Table } from "./table";

/** Calls `changed` whenever a dialog of the screen around the table opens or closes. */
export function watchCover(table: Table, changed: () => void): void {
  const observer = new MutationObserver(changed);
  const page = table.doc().documentElement;
  observer.observe(page, { attributes: true, attributeFilter: ["inert"], subtree: true });
  table.unsubscribers.push(() => observer.disconnect());
}
