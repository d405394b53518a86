import type { RefObject } from "react";
import { useOverlayContainer } from "./layerContexts";
import { useBackdropPress } from "./useBackdropPress";
import { useLanguageAttributes } from "./useLanguageAttributes";
import { useLayer } from "./useLayer";
import { runningAnimations, usePresence } from "./usePresence";

/**
 * What sheets, drawers and dialogs have in common: they stay until their exit animation is over,
 * stand on the layer stack meanwhile, and close when the area around the panel is pressed.
 */
export function useOverlay(
  open: boolean,
  onClose: () => void,
  panel: RefObject<HTMLElement | null>,
  focusTarget = panel,
) {
  const language = useLanguageAttributes();
  const container = useOverlayContainer();
  const present = usePresence(open, panel);
  const depth = useLayer(present, open, onClose, focusTarget);
  const press = useBackdropPress(() => {
    // A hasty second tap, still meant for what opened the panel, must not close it again.
    const settled = runningAnimations(panel.current).length === 0;
    if (open && settled) onClose();
  });
  return {
    present,
    /** The element to render into. */
    container,
    /** The depth of overlays opened from this one. */
    innerDepth: depth + 1,
    backdrop: {
      role: "presentation",
      "data-state": open ? "open" : "closed",
      "data-motion": "",
      "aria-hidden": !open || undefined,
      ...language,
      ...press,
    },
    dialog: {
      "aria-modal": true,
      tabIndex: -1,
      // Else a hasty second tap would press a button again while the panel leaves.
      inert: !open,
      "data-motion": "",
    },
  };
}
