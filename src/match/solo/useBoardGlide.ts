import { type RefObject, useLayoutEffect, useRef } from "react";
import { prefersReducedMotion } from "@/ui/foundations/motion";

const GLIDE = { duration: 320, easing: "cubic-bezier(0.22, 1, 0.36, 1)" };

/**
 * When the run ends, what comes below takes the place of what was needed to play, all in one step: the
 * board then glides to where it stands from now on.
 */
export function useBoardGlide(place: RefObject<HTMLElement | null>, ended: boolean): void {
  const shown = useRef(ended);
  const boardOf = () => place.current?.querySelector("canvas")?.parentElement;
  // While this is worked out, the page still is as it was.
  const from = shown.current === ended ? null : boardOf()?.getBoundingClientRect();
  useLayoutEffect(() => {
    shown.current = ended;
    // To measure is to lay out the page, which only the end of a run is worth.
    const board = from?.width ? boardOf() : null;
    const to = board?.getBoundingClientRect();
    if (!board || !from || !to?.width || prefersReducedMotion()) return;
    const dx = from.x + from.width / 2 - to.x - to.width / 2;
    const dy = from.y + from.height / 2 - to.y - to.height / 2;
    // It must not be scaled: the engine fits its picture to the size that it finds here.
    board.animate?.({ transform: [`translate(${dx}px, ${dy}px)`, "none"] }, GLIDE);
  });
}
