import { createContext, useContext } from "react";

/** How many overlays the reader of this context stands in. */
export const LayerDepthContext = createContext(0);

/** The content element of the full-screen gate around the reader, if there is one. */
export const GateContainerContext = createContext<HTMLElement | null>(null);

/** Where an overlay renders: inside the gate it was opened from, else in the body. */
export function useOverlayContainer(): HTMLElement {
  return useContext(GateContainerContext) ?? document.body;
}
