import { type Clock, systemClock } from "@/core/clock";
import { listenTo } from "@/core/events";

/**
 * `stay`: the application has handled the press. `ask`: another press within `LEAVE_MS` leaves the
 * page.
 */
export type BackAnswer = "stay" | "ask";

/** The used part of the browser's `history`. */
export interface BrowserHistory {
  state: unknown;
  scrollRestoration: ScrollRestoration;
  pushState(state: unknown, title: string): void;
  replaceState(state: unknown, title: string): void;
  back(): void;
  forward(): void;
}

export const LEAVE_MS = 2000;

const SPARE = "tarnivo.spare";
const FRONT = "tarnivo.front";

/**
 * Makes the browser's Back button work inside the application, whose screens aren't in the
 * browser's history. The page adds a spare entry behind its own. When Back reaches the spare entry,
 * `press` is called, and the browser returns to the page's own entry. Returns a function that
 * stops.
 */
export function catchBrowserBack(
  press: () => BackAnswer,
  page: EventTarget = window,
  browser: BrowserHistory = history,
  clock: Clock = systemClock,
): () => void {
  let cancelReturn = () => {};

  // Called on user input, because browsers skip entries that were added without it.
  function arm({ altKey, metaKey }: Partial<KeyboardEvent> = {}): void {
    // With these keys it may be the browser's own shortcut for Back.
    if (altKey || metaKey || browser.state === FRONT) return;
    cancelReturn();
    // Otherwise, the browser would restore its own scroll position when it switches between the two
    // entries.
    browser.scrollRestoration = "manual";
    browser.replaceState(SPARE, "");
    browser.pushState(FRONT, "");
  }

  const stops = [
    listenTo(page, "click", arm, true),
    listenTo(page, "keydown", arm, true),
    listenTo(page, "popstate", (event) => {
      cancelReturn();
      const { state } = event as PopStateEvent;
      if (state === FRONT) return;
      // An older entry, added by a section link on the landing page: the player wants to leave.
      if (state !== SPARE) browser.back();
      else if (press() === "stay") browser.forward();
      else cancelReturn = clock.after(LEAVE_MS, () => browser.forward());
    }),
  ];
  // The visitor may have pressed something on the landing page before these listeners existed.
  if (globalThis.navigator?.userActivation?.hasBeenActive) arm();
  return () => {
    cancelReturn();
    for (const stop of stops) stop();
  };
}
