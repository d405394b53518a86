import { createContext, useContext } from "react";

/** Number of overlays around the component. */
export const LayerDepthContext = createContext(0);

/** Content element of the surrounding full-screen gate, if any. */
export const GateContainerContext = createContext<HTMLElement | null>(null);

/** Overlays are rendered into the gate from which they were opened, otherwise into the body. */
export function useOverlayContainer(): HTMLElement {
  return useContext(GateContainerContext) ?? document.body;
}
