/**
 * Whatever lies open stands in one stack: sheets and dialogs of screens and of tables, guides, results.
 * The device's Back button closes the top one; among overlays that one alone answers Escape and Tab.
 */
export interface LayerEntry {
  /** How many overlays this one was opened from; -1 for a part of the page, which they cover. */
  depth: number;
  /** A full-screen gate: neither Back nor Escape closes it. */
  gate: boolean;
  /** A gate, or an overlay opened inside one. */
  gateLayer: boolean;
  /** The page around it stays in reach; else it holds still for as long as the layer is there. */
  inPage?: boolean;
  isOpen(): boolean;
  close(): void;
}

/** Adds a layer to the stack. Returns a function that removes it. */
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

/** The Back button: closes the top layer and says whether the press is used up. */
export function closeTopLayer(): boolean {
  const top = topLayer(layers);
  if (!top || top.gate) return false;
  top.close();
  return true;
}

/** Gates and what they hold outrank the rest; then the deeper wins, then the later. */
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

/** Holds the page still and out of reach while overlays need it so. */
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
