import { type RefObject, useLayoutEffect } from "react";
import { fitToViewport } from "@/core/viewportFit";

/** Keeps an element within the visible viewport while the on-screen keyboard is open. */
export function useViewportFit(active: boolean, element: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    if (active && element.current) return fitToViewport(element.current);
  }, [active, element]);
}
