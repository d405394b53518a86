import { type MouseEvent, type PointerEvent, useRef } from "react";

/**
 * Handlers for the area around a panel: a press on it closes. One that began elsewhere and only ended
 * out here does not: selecting text inside, say, or holding what opened the panel under the finger.
 */
export function useBackdropPress(onPress: () => void) {
  const beganHere = useRef(false);
  return {
    onPointerDown: (event: PointerEvent<HTMLElement>) => {
      beganHere.current = event.target === event.currentTarget;
    },
    onClick: (event: MouseEvent<HTMLElement>) => {
      // A click without a pointer has nowhere else to begin.
      const counts = beganHere.current || event.detail === 0;
      beganHere.current = false;
      if (counts && event.target === event.currentTarget) onPress();
    },
  };
}
