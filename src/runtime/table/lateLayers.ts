import { lateModule } from "@/core/lateModule";
import type { Table } from "./table";

const code = lateModule(async () => (await import("./layers/tableLayers")).tableLayers);

type Layers = NonNullable<ReturnType<typeof code.get>>;

/** Does this with the table's layers, at once or as soon as they have come. */
export function withLayers(table: Table, action: (layers: Layers) => void): void {
  code.use((layers) => {
    if (table.host) action(layers);
  });
}
