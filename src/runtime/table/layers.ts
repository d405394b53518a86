import { lateModule } from "@/core/defer/lateModule";
import type { Table } from "./table";

/** Dialogs, notices and what hasty taps mean. Fetched once the board stands: no table opens with one. */
export const lateLayers = lateModule(
  async () => (await import("./layers/tableLayers")).tableLayers,
);

type Layers = NonNullable<ReturnType<typeof lateLayers.get>>;

/** Does this with the table's layers, at once or as soon as they have come. */
export function withLayers(table: Table, action: (layers: Layers) => void): void {
  lateLayers.use((layers) => {
    if (table.host) action(layers);
  });
}

/** Keys inside the table: a held key presses once, and an open dialog has keys of its own. */
export function handleTableKey(table: Table, event: KeyboardEvent): void {
  const pressesButton = event.key === "Enter" || event.key === " ";
  if (event.repeat && pressesButton && isButton(event.target)) {
    event.preventDefault();
    event.stopPropagation();
  } else if (table.gameLayerOpen()) {
    withLayers(table, (layers) => layers.handleDialogKey(table, event));
  }
}

function isButton(target: EventTarget | null): boolean {
  return target instanceof Element && target.closest('button, [role="button"]') !== null;
}

/** The markup of the game's rules, for `showSheet`; nothing before the layers have come. */
export function rulesSheetHtml(...rules: Parameters<Layers["rulesSheetHtml"]>): string {
  return lateLayers.get()?.rulesSheetHtml(...rules) ?? "";
}
