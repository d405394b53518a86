import { type Clock, systemClock } from "@/core/clock";
import { listenTo } from "@/core/events";

/** `stay`: the press was used. `ask`: one more press, if it comes soon, leaves the page. */
export type BackAnswer = "stay" | "ask";

/** What the browser offers of its own way back. */
export interface BrowserHistory {
  state: unknown;
  scrollRestoration: ScrollRestoration;
  pushState(state: unknown, title: string): void;
  replaceState(state: unknown, title: string): void;
  forward(): void;
}

/** How long a second press counts as meant to leave. */
export const LEAVE_MS = 2000;

const SPARE = "tarnivo.spare";
const FRONT = "tarnivo.front";

/**
 * Lets the browser's Back move through the application, whose screens the browser knows nothing
 * of: a spare entry lies behind the page, and each time the browser falls back on it, the
 * application takes its own step back and returns to the front.
 */
export function catchBrowserBack(
  press: () => BackAnswer,
  page: EventTarget = window,
  browser: BrowserHistory = history,
  clock: Clock = systemClock,
): () => void {
  let cancelReturn = () => {};
  let armed = browser.state === FRONT;

  // Browsers pass over entries that were made without the player's doing.
  function arm(): void {
    if (armed) return;
    armed = true;
    // All entries are one page to the browser; where a screen was scrolled to is kept with it.
    browser.scrollRestoration = "manual";
    browser.replaceState(SPARE, "");
    browser.pushState(FRONT, "");
  }

  const stops = [
    listenTo(page, "click", arm, true),
    listenTo(page, "keydown", arm, true),
    listenTo(page, "popstate", (event) => {
      cancelReturn();
      if ((event as PopStateEvent).state !== SPARE) return;
      if (press() === "stay") browser.forward();
      else cancelReturn = clock.after(LEAVE_MS, () => browser.forward());
    }),
  ];
  // Who chose a game on the landing page has pressed before anybody listened here.
  if (globalThis.navigator?.userActivation?.hasBeenActive) arm();
  return () => {
    cancelReturn();
    for (const stop of stops) stop();
  };
}
