import { type RefObject, useLayoutEffect } from "react";
import { fitToViewport } from "@/core/viewportFit";

/** Keeps an element inside what is left of the screen while the on-screen keyboard is up. */
export function useViewportFit(active: boolean, element: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    if (active && element.current) return fitToViewport(element.current);
  }, [active, element]);
}
