import { withLayers } from "./lateLayers";
import { gameLayerOpen } from "./overlays";
import type { Table } from "./table";

/** Keys inside the table: a held key presses once, and an open dialog has keys of its own. */
export function handleTableKey(table: Table, event: KeyboardEvent): void {
  const pressesButton = event.key === "Enter" || event.key === " ";
  if (event.repeat && pressesButton && isButton(event.target)) {
    event.preventDefault();
    event.stopPropagation();
  } else if (gameLayerOpen(table)) {
    withLayers(table, (layers) => layers.handleDialogKey(table, event));
  }
}

function isButton(target: EventTarget | null): boolean {
  return target instanceof Element && target.closest('button, [role="button"]') !== null;
}
