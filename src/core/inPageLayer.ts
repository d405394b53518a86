import { type LayerEntry, registerLayer } from "./layerStack";

/** Adds a layer that leaves the page around it usable, such as a result or a table's sheet. */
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
