import { type RefObject, useLayoutEffect } from "react";

/** Keeps an element inside what is left of the screen while the on-screen keyboard is up. */
export function useViewportFit(active: boolean, element: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    const viewport = window.visualViewport;
    const fitted = element.current;
    if (!active || !viewport || !fitted) return;
    const place = () => {
      fitted.style.insetBlockStart = `${viewport.offsetTop}px`;
      fitted.style.height = `${viewport.height}px`;
    };
    place();
    viewport.addEventListener("resize", place);
    viewport.addEventListener("scroll", place);
    return () => {
      viewport.removeEventListener("resize", place);
      viewport.removeEventListener("scroll", place);
      fitted.style.removeProperty("inset-block-start");
      fitted.style.removeProperty("height");
    };
  }, [active, element]);
}
