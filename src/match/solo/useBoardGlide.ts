import { type RefObject, useLayoutEffect, useRef } from "react";
import { prefersReducedMotion } from "@/ui/foundations/motion";

const GLIDE = { duration: 320, easing: "cubic-bezier(0.22, 1, 0.36, 1)" };

/**
 * When a run ends, the controls below the board give way to the result, which moves the board.
 * Animates it from the old position to the new one.
 */
export function useBoardGlide(place: RefObject<HTMLElement | null>, ended: boolean): void {
  const shown = useRef(ended);
  const boardOf = () => place.current?.querySelector("canvas")?.parentElement;
  // Measured during render, before the DOM changes.
  const from = shown.current === ended ? null : boardOf()?.getBoundingClientRect();
  useLayoutEffect(() => {
    shown.current = ended;
    // Measuring forces a layout, so do it only when a run ends.
    const board = from?.width ? boardOf() : null;
    const to = board?.getBoundingClientRect();
    if (!board || !from || !to?.width || prefersReducedMotion()) return;
    const dx = from.x + from.width / 2 - to.x - to.width / 2;
    const dy = from.y + from.height / 2 - to.y - to.height / 2;
    // Moves but never scales the board: the engine fits its canvas to the size that it measures.
    board.animate?.({ transform: [`translate(${dx}px, ${dy}px)`, "none"] }, GLIDE);
  });
}
