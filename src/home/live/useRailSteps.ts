import { type RefObject, useCallback, useLayoutEffect, useState } from "react";
import { listenTo } from "@/core/events";
import { scrollBehavior } from "@/ui/foundations/motion";

/** Tolerance for rounding at the ends of the row. */
const SLACK_PX = 1;

export interface RailSteps {
  back: boolean;
  forward: boolean;
  /** Scrolls by one card. */
  step(direction: 1 | -1): void;
}

/** Returns in which directions a row of cards can still be scrolled. */
export function useRailSteps(rail: RefObject<HTMLElement | null>, count: number): RailSteps {
  const [room, setRoom] = useState({ back: false, forward: false });

  // biome-ignore lint/correctness/useExhaustiveDependencies: the number of cards changes the width of the row.
  useLayoutEffect(() => {
    const element = rail.current;
    if (!element) return;
    function look(): void {
      const offset = Math.abs(element!.scrollLeft);
      const rest = element!.scrollWidth - element!.clientWidth - offset;
      const next = { back: offset > SLACK_PX, forward: rest > SLACK_PX };
      setRoom((now) => (now.back === next.back && now.forward === next.forward ? now : next));
    }
    look();
    const stopListening = listenTo(element, "scroll", look);
    const sizes = new ResizeObserver(look);
    sizes.observe(element);
    return () => {
      stopListening();
      sizes.disconnect();
    };
  }, [rail, count]);

  const step = useCallback(
    (direction: 1 | -1) => {
      const [first, second] = rail.current?.children ?? [];
      if (!first || !second) return;
      // Negative in right-to-left layouts.
      const distance = second.getBoundingClientRect().x - first.getBoundingClientRect().x;
      rail.current!.scrollBy({ left: distance * direction, behavior: scrollBehavior() });
    },
    [rail],
  );

  return { ...room, step };
}
