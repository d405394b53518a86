import { useLayoutEffect, useRef } from "react";
import { listenTo } from "@/core/events";
import { type PagePlace, pagePlace, returnPageTo } from "@/ui/foundations/returnPageTo";

interface ScrollPlaceOptions {
  /** Also keeps the positions of other screens. By default, opening another screen forgets them. */
  keepOthers?: boolean;
}

/**
 * Restores the scroll position of a screen when it's shown again. Pass null while none is shown.
 */
export function useScrollPlace(
  screen: string | null,
  { keepOthers = false }: ScrollPlaceOptions = {},
): void {
  const places = useRef(new Map<string, PagePlace>());
  useLayoutEffect(() => {
    if (screen === null) return;
    const known = places.current;
    if (!keepOthers && !known.has(screen)) known.clear();
    const place = known.get(screen) ?? { top: 0 };
    known.set(screen, place);

    let stopKeeping = () => {};
    const stopReturning = returnPageTo(place, () => {
      stopKeeping = listenTo(window, "scroll", () => known.set(screen, pagePlace()));
    });
    return () => {
      stopReturning();
      stopKeeping();
    };
  }, [screen, keepOthers]);
}
