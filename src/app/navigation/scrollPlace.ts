import { useLayoutEffect, useRef } from "react";
import { listenTo } from "@/core/events";
import { returnPageTo } from "@/ui/foundations/returnPageTo";

interface ScrollPlaceOptions {
  /** Other screens shown here keep their places too; else a screen starts at its top once left. */
  keepOthers?: boolean;
}

/** Shows a screen scrolled to where it was left. Null: no screen is shown here. */
export function useScrollPlace(
  screen: string | null,
  { keepOthers = false }: ScrollPlaceOptions = {},
): void {
  const places = useRef(new Map<string, number>());
  useLayoutEffect(() => {
    if (screen === null) return;
    const known = places.current;
    if (!keepOthers && !known.has(screen)) known.clear();
    known.set(screen, known.get(screen) ?? 0);

    let stopKeeping = () => {};
    const stopReturning = returnPageTo(known.get(screen) as number, () => {
      stopKeeping = listenTo(window, "scroll", () => known.set(screen, window.scrollY));
    });
    return () => {
      stopReturning();
      stopKeeping();
    };
  }, [screen, keepOthers]);
}
