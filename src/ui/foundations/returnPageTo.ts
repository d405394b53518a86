import { listenTo } from "@/core/events";

/**
 * A scroll position. Content above a list can change while the page is hidden, so the first visible
 * item is stored too. Items of lists need a unique `data-place`.
 */
export interface PagePlace {
  top: number;
  /** The first visible item and its distance from the top of the window. */
  item?: { name: string; at: number };
}

const shownItems = () =>
  [...document.querySelectorAll<HTMLElement>("[data-place]")].map((element) => ({
    name: element.dataset.place!,
    box: element.getBoundingClientRect(),
  }));

export function pagePlace(): PagePlace {
  const top = window.scrollY;
  if (top === 0) return { top };
  // Hidden items have no height.
  const first = shownItems().find(({ box }) => box.height > 0 && box.bottom > 0);
  if (!first || first.box.top > window.innerHeight) return { top };
  return { top, item: { name: first.name, at: first.box.top } };
}

/** Returns the scroll position for a place, or null if its item isn't on the page. */
function topOf({ top, item }: PagePlace): number | null {
  if (!item) return top;
  const again = shownItems().find(({ name, box }) => name === item.name && box.height > 0);
  return again ? window.scrollY + again.box.top - item.at : null;
}

/** Calls `run` when the player may start to scroll. Returns functions that unsubscribe. */
export const onOwnMove = (run: () => void) =>
  ["pointerdown", "wheel", "keydown"].map((name) => listenTo(window, name, run, true));

/**
 * Scrolls to a place that may not exist yet, because long lists grow after they are rendered. Calls
 * `done` when it is reached or the player scrolls. Returns a function that cancels.
 */
export function returnPageTo(place: PagePlace, done = () => {}): () => void {
  const stops: (() => void)[] = [];
  const stop = () => {
    for (const end of stops.splice(0)) end();
  };
  const finish = () => {
    stop();
    done();
  };
  const move = () => {
    const top = topOf(place);
    window.scrollTo({ top: top ?? place.top, behavior: "instant" });
    return top !== null && Math.abs(window.scrollY - top) < 1;
  };
  if (move()) {
    done();
    return stop;
  }
  const growth = new ResizeObserver(() => {
    if (move()) finish();
  });
  growth.observe(document.body);
  stops.push(() => growth.disconnect(), ...onOwnMove(finish));
  return stop;
}
