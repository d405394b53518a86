import { type LayerEntry, registerLayer } from "./layerStack";

/** Adds to the stack what leaves the page around it in reach: a result, or a sheet of a table. */
export function registerInPage(layer: Pick<LayerEntry, "close"> & Partial<LayerEntry>): () => void {
  const always = () => true;
  return registerLayer({
    depth: -1,
    gate: false,
    gateLayer: false,
    inPage: true,
    isOpen: always,
    ...layer,
  });
}
