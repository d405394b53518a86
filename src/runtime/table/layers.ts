import { lateModule } from "@/core/defer/lateModule";
import type { Table } from "./table";

/**
 * Dialogs, notices, and the handling of taps that come too early. Loaded after the board, because
 * no table opens with them.
 */
export const lateLayers = lateModule(
  async () => (await import("./layers/tableLayers")).tableLayers,
);

type Layers = NonNullable<ReturnType<typeof lateLayers.get>>;

/** Calls `action` at once, or when the layers have loaded. */
export function withLayers(table: Table, action: (layers: Layers) => void): void {
  lateLayers.use((layers) => {
    if (table.host) action(layers);
  });
}

/** Markup of the game's rules, for `showSheet`; empty until the layers have loaded. */
export function rulesSheetHtml(...rules: Parameters<Layers["rulesSheetHtml"]>): string {
  return lateLayers.get()?.rulesSheetHtml(...rules) ?? "";
}
