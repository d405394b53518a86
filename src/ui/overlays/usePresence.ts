import { type RefObject, useLayoutEffect, useRef, useState } from "react";
import { prefersReducedMotion } from "@/ui/foundations/motion";

/** Returns true until the exit animation of a closed overlay has finished. */
export function usePresence(open: boolean, panel: RefObject<HTMLElement | null>): boolean {
  const [lingering, setLingering] = useState(open);
  const appears = useRef(false);

  // Runs again each time a kept-alive screen is shown.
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
    // If it closed while its screen was hidden, there is no animation to show.
    if (returns || prefersReducedMotion() || !panel.current?.getAnimations) {
      setLingering(false);
      return;
    }
    let reopened = false;
    // Deferred, because reading the animations now would force a style recalculation.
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

/** Animations of the panel and its backdrop. */
export function runningAnimations(panel: HTMLElement | null): Animation[] {
  if (!panel || prefersReducedMotion()) return [];
  return [panel, panel.parentElement]
    .flatMap((element) => element?.getAnimations?.() ?? [])
    .filter(({ playState }) => playState !== "finished" && playState !== "idle");
}
