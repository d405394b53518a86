import type { Table } from "../table";

/** Tells the host when the first dialog opens and when the last one closes. */
export function reportDialog(table: Table): void {
  const open = table.gameLayerOpen();
  if (open === table.dialogReported) return;
  table.dialogReported = open;
  table.host?.dialogChanged?.(open);
  table.host?.refreshPresentation();
}
