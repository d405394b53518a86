import { listenTo } from "@/core/events";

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
