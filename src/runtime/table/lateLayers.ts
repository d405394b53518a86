import { lateModule } from "@/core/lateModule";
import { el } from "./elements";
import type { Table } from "./table";

const code = lateModule(async () => (await import("./layers/tableLayers")).tableLayers);

type Layers = NonNullable<ReturnType<typeof code.get>>;

/** Does this with the table's layers, at once or as soon as they have come. */
export function withLayers(table: Table, action: (layers: Layers) => void): void {
  code.use((layers) => {
    if (table.host) action(layers);
  });
}

/** Adds their look when it comes, below that of the game. */
export function awaitLayerStyles(table: Table): void {
  const add = () => {
    const text = code.get()?.styles;
    if (text) table.root?.prepend(el(table, "style", { text }));
  };
  table.unsubscribers.push(code.subscribe(add));
  add();
}
