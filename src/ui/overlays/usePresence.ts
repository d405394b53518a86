import { type RefObject, useLayoutEffect, useRef, useState } from "react";
import { prefersReducedMotion } from "@/ui/foundations/motion";

/** Keeps an overlay on the page after it closed, until its exit animation has finished. */
export function usePresence(open: boolean, panel: RefObject<HTMLElement | null>): boolean {
  const [lingering, setLingering] = useState(open);
  const appears = useRef(false);

  // Runs again each time a screen that was kept alive comes back.
  useLayoutEffect(() => {
    appears.current = true;
  }, []);

  useLayoutEffect(() => {
    const returns = appears.current;
    appears.current = false;
    if (open) {
      setLingering(true);
      return;
    }
    if (!lingering) return;
    // What closed while its screen was being left has no end to show on the way back.
    if (returns || prefersReducedMotion() || !panel.current?.getAnimations) {
      setLingering(false);
      return;
    }
    let reopened = false;
    // Asked now, the browser would have to style the whole page once more than it must.
    const frame = requestAnimationFrame(async () => {
      await Promise.allSettled(runningAnimations(panel.current).map(({ finished }) => finished));
      if (!reopened) setLingering(false);
    });
    return () => {
      reopened = true;
      cancelAnimationFrame(frame);
    };
  }, [open, lingering, panel]);

  return open || lingering;
}

/** The panel's own animations and those of the backdrop around it. */
export function runningAnimations(panel: HTMLElement | null): Animation[] {
  if (!panel || prefersReducedMotion()) return [];
  return [panel, panel.parentElement]
    .flatMap((element) => element?.getAnimations?.() ?? [])
    .filter(({ playState }) => playState !== "finished" && playState !== "idle");
}
