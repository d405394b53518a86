/**
 * All open layers form one stack: sheets, dialogs, guides and results. The device's Back button
 * closes the top one, and only the top overlay handles Escape and Tab.
 */
export interface LayerEntry {
  /**
   * How many overlays this one is nested in; -1 for a layer within the page, below all overlays.
   */
  depth: number;
  /** A full-screen gate. Neither Back nor Escape closes it. */
  gate: boolean;
  /** A gate, or an overlay opened inside one. */
  gateLayer: boolean;
  /**
   * The page around the layer stays usable. Otherwise the page can't scroll while the layer is
   * registered.
   */
  inPage?: boolean;
  isOpen(): boolean;
  close(): void;
}

/** Returns a function that removes the layer. */
export function registerLayer(entry: LayerEntry): () => void {
  layers.add(entry);
  syncLayerLock();
  return () => {
    layers.delete(entry);
    syncLayerLock();
  };
}

export function isTopLayer(entry: LayerEntry): boolean {
  return topLayer(layers) === entry;
}

/** For the Back button: closes the top layer. Returns false if there is none to close. */
export function closeTopLayer(): boolean {
  const top = topLayer(layers);
  if (!top || top.gate) return false;
  top.close();
  return true;
}

/** Gates and their overlays come first, then the deepest layer, then the newest. */
export function topLayer(entries: Iterable<LayerEntry>): LayerEntry | null {
  let top: LayerEntry | null = null;
  for (const entry of entries) {
    if (!entry.isOpen()) continue;
    const outranks =
      !top ||
      (entry.gateLayer && !top.gateLayer) ||
      (entry.gateLayer === top.gateLayer && entry.depth >= top.depth);
    if (outranks) top = entry;
  }
  return top;
}

/** Locks scrolling while an overlay is registered, and makes the page inert while one is open. */
export function syncLayerLock(): void {
  const { style } = document.body;
  const overlays = [...layers].filter(({ inPage }) => !inPage);
  if (overlays.length > 0 && savedOverflow === null) {
    savedOverflow = style.overflow;
    style.overflow = "hidden";
  } else if (overlays.length === 0 && savedOverflow !== null) {
    style.overflow = savedOverflow;
    savedOverflow = null;
  }
  const root = document.getElementById("root");
  if (root) root.inert = overlays.some((entry) => entry.isOpen());
}

const layers = new Set<LayerEntry>();
let savedOverflow: string | null = null;
