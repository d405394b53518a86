import { type MouseEvent, type PointerEvent, useRef } from "react";

/**
 * Handlers for the area around a panel: a press on it closes. A press that began inside the panel
 * (selecting text, say) and only ended out here does not.
 */
export function useBackdropPress(onPress: () => void) {
  const beganInside = useRef(false);
  return {
    onPointerDown: (event: PointerEvent<HTMLElement>) => {
      beganInside.current = event.target !== event.currentTarget;
    },
    onClick: (event: MouseEvent<HTMLElement>) => {
      const ignored = event.target !== event.currentTarget || beganInside.current;
      beganInside.current = false;
      if (!ignored) onPress();
    },
  };
}
