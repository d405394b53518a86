import { type RefObject, useContext, useLayoutEffect, useRef } from "react";
import { isTopLayer, type LayerEntry, registerLayer, syncLayerLock } from "@/core/layerStack";
import { useUpdateHold } from "@/core/update/useUpdate";
import { returnFocus } from "../foundations/returnFocus";
import { moveFocusInside } from "./focusTrap";
import { GateContainerContext, LayerDepthContext } from "./layerContexts";

/**
 * Registers an overlay on the layer stack while it is present: traps the focus, closes on Escape,
 * and restores the focus afterwards. Returns its depth.
 */
export function useLayer(
  present: boolean,
  open: boolean,
  onClose: () => void,
  focusTarget: RefObject<HTMLElement | null>,
  gate = false,
): number {
  useUpdateHold(open && !gate);
  const depth = useContext(LayerDepthContext);
  const gateLayer = useContext(GateContainerContext) !== null || gate;
  const current = useRef({ open, onClose, focusTarget });
  const returnTo = useRef<HTMLElement | null>(null);

  useLayoutEffect(() => {
    current.current = { open, onClose, focusTarget };
  });

  useLayoutEffect(() => {
    if (!present) return;
    const { activeElement } = document;
    returnTo.current = activeElement instanceof HTMLElement ? activeElement : null;
    const entry: LayerEntry = {
      depth,
      gate,
      gateLayer,
      isOpen: () => current.current.open,
      close: () => current.current.onClose(),
    };
    const unregister = registerLayer(entry);
    // Without scrolling, because the panel is still animating in.
    current.current.focusTarget.current?.focus({ preventScroll: true });

    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key !== "Escape" && event.key !== "Tab") return;
      // The screen can re-render between two listeners of the same event. Without `answered`, one
      // Escape would close two layers.
      if (answered.has(event) || !entry.isOpen() || !isTopLayer(entry)) return;
      answered.add(event);
      if (event.key === "Escape") {
        entry.close();
      } else {
        event.preventDefault();
        const inside = current.current.focusTarget.current;
        if (inside) moveFocusInside(inside, event.shiftKey);
      }
    };
    document.addEventListener("keydown", onKeyDown);

    return () => {
      document.removeEventListener("keydown", onKeyDown);
      const wasOpen = entry.isOpen();
      unregister();
      if (wasOpen) returnFocus(returnTo.current);
      returnTo.current = null;
    };
  }, [present, depth, gate, gateLayer]);

  const wasOpen = useRef(open);
  useLayoutEffect(() => {
    if (wasOpen.current === open) return;
    wasOpen.current = open;
    if (!present) return;
    syncLayerLock();
    if (!open) returnFocus(returnTo.current);
  }, [open, present]);

  return depth;
}

const answered = new WeakSet<Event>();
