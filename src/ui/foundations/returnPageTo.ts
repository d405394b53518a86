import { listenTo } from "@/core/events";

/**
 * Where a page is scrolled to. Lines over a list come and go while it is out of sight, so what was in
 * view says more than the number: lists mark their items with `data-place`, each with a name of its own.
 */
export interface PagePlace {
  top: number;
  /** The first item in view, and how far below the window's edge it stood. */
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
  // One that is not shown has no height.
  const first = shownItems().find(({ box }) => box.height > 0 && box.bottom > 0);
  if (!first || first.box.top > window.innerHeight) return { top };
  return { top, item: { name: first.name, at: first.box.top } };
}

/** What the page has to be scrolled to; null while the item is not there. */
function topOf({ top, item }: PagePlace): number | null {
  if (!item) return top;
  const again = shownItems().find(({ name, box }) => name === item.name && box.height > 0);
  return again ? window.scrollY + again.box.top - item.at : null;
}

/** Calls back whenever players may scroll for themselves; answers how to stop, in parts. */
export const onOwnMove = (run: () => void) =>
  ["pointerdown", "wheel", "keydown"].map((name) => listenTo(window, name, run, true));

/**
 * Scrolls the page to a place that it may not reach yet, since long lists grow after they are
 * shown. Done when it is reached, or when the player scrolls. Answers how to give up.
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
