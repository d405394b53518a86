import { type MouseEvent, type PointerEvent, useRef } from "react";

/**
 * Handlers for the area around a panel, which closes it when pressed. Ignores presses that started
 * elsewhere, for example while selecting text, or the long press that opened the panel.
 */
export function useBackdropPress(onPress: () => void) {
  const beganHere = useRef(false);
  return {
    onPointerDown: (event: PointerEvent<HTMLElement>) => {
      beganHere.current = event.target === event.currentTarget;
    },
    onClick: (event: MouseEvent<HTMLElement>) => {
      // Clicks without a pointer, from a keyboard or screen reader, have no start position.
      const counts = beganHere.current || event.detail === 0;
      beganHere.current = false;
      if (counts && event.target === event.currentTarget) onPress();
    },
  };
}
