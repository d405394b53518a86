import { useLayoutEffect, useRef } from "react";
import { listenTo } from "@/core/events";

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

/** What a player does to scroll for themselves. */
const OWN_MOVES = ["pointerdown", "wheel", "keydown"];

/**
 * Scrolls the page to a place that it may not reach yet, since long lists grow after they are
 * shown. Done when it is reached, or when the player scrolls. Answers how to give up.
 */
export function returnPageTo(top: number, done = () => {}): () => void {
  const stops: (() => void)[] = [];
  const stop = () => {
    for (const end of stops.splice(0)) end();
  };
  const finish = () => {
    stop();
    done();
  };
  const move = () => {
    window.scrollTo({ top, behavior: "instant" });
    return Math.abs(window.scrollY - top) < 1;
  };
  if (move()) {
    done();
    return stop;
  }
  const growth = new ResizeObserver(() => {
    if (move()) finish();
  });
  growth.observe(document.body);
  stops.push(
    () => growth.disconnect(),
    ...OWN_MOVES.map((name) => listenTo(window, name, finish, true)),
  );
  return stop;
}
