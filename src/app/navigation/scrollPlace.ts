import { useLayoutEffect, useRef } from "react";
import { listenTo } from "@/core/events";
import { type PagePlace, pagePlace, returnPageTo } from "@/ui/foundations/returnPageTo";

interface ScrollPlaceOptions {
  /** Other screens shown here keep their places too; else a screen starts at its top once left. */
  keepOthers?: boolean;
}

/** Shows a screen scrolled to where it was left. Null: no screen is shown here. */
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
