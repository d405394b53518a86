import { type RefObject, useLayoutEffect, useRef, useState } from "react";
import { prefersReducedMotion } from "@/ui/foundations/motion";

/** Keeps an overlay on the page after it closed, until its exit animation has finished. */
export function usePresence(open: boolean, panel: RefObject<HTMLElement | null>): boolean {
  const [lingering, setLingering] = useState(open);
  const leaving = useRef(false);

  useLayoutEffect(() => {
    if (open) {
      leaving.current = false;
      setLingering(true);
      return;
    }
    if (!lingering) return;
    // Who left the screen while the overlay closed wants no end of that on the way back.
    const animations = leaving.current ? [] : runningAnimations(panel.current);
    leaving.current = true;
    if (animations.length === 0) {
      setLingering(false);
      return;
    }
    let reopened = false;
    void Promise.allSettled(animations.map((animation) => animation.finished)).then(() => {
      if (!reopened) setLingering(false);
    });
    return () => {
      reopened = true;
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
