import type { RefObject } from "react";
import { useOverlayContainer } from "./layerContexts";
import { useBackdropPress } from "./useBackdropPress";
import { useLanguageAttributes } from "./useLanguageAttributes";
import { useLayer } from "./useLayer";
import { runningAnimations, usePresence } from "./usePresence";

/**
 * Shared behaviour of sheets, drawers and dialogs: presence until the exit animation ends, the
 * layer stack, and closing by a press on the backdrop.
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
    // Ignores a double tap on the button that opened the panel.
    const settled = runningAnimations(panel.current).length === 0;
    if (open && settled) onClose();
  });
  return {
    present,
    /** The element to render into. */
    container,
    /** Depth of overlays opened from this one. */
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
      // Otherwise a double tap could press a button again during the exit animation.
      inert: !open,
      "data-motion": "",
    },
  };
}
