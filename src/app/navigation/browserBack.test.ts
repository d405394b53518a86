/*
 * Runs `catchBrowserBack` against a fake page, history and manual clock, and checks after which
 * presses of Back the page is still open. A tap or an earlier user activation adds the spare
 * entry, and `back` then moves an index through the entries. Answers come from a queue that the
 * code under test empties; once it's empty, a press gets `ask`.
 */
import { afterEach, expect, it, vi } from "vitest";
import { createManualClock } from "@/core/manualClock";
import { type BackAnswer, catchBrowserBack } from "./browserBack";

/**
 * A fake browser history. Going back from its first entry leaves the page. `links` is the number of
 * section links that the visitor followed before.
 */
function createBrowser(answers: BackAnswer[], links = 0) {
  const page = new EventTarget();
  const clock = createManualClock();
  const entries: unknown[] = Array(links + 1).fill(null);
  let at = links;
  const move = (to: number) => {
    at = to;
    // Below the first entry the page is gone: no event fires, and `at` stays at -1, which `back`
    // reports as false.
    if (at < 0) return;
    page.dispatchEvent(Object.assign(new Event("popstate"), { state: entries[at] }));
  };
  catchBrowserBack(
    () => answers.shift() ?? "ask",
    page,
    {
      get state() {
        return entries[at];
      },
      scrollRestoration: "auto",
      pushState: (state) => {
        // Pushing drops the entries ahead of the current one, as a real history does.
        entries.splice(at + 1, entries.length, state);
        at += 1;
      },
      replaceState: (state) => {
        entries[at] = state;
      },
      back: () => move(at - 1),
      forward: () => move(at + 1),
    },
    clock,
  );
  return {
    clock,
    answers,
    tap: () => page.dispatchEvent(new Event("click")),
    press: (keys: object) => page.dispatchEvent(Object.assign(new Event("keydown"), keys)),
    /** Returns whether the page is still open. */
    back() {
      move(at - 1);
      return at >= 0;
    },
  };
}

it("intercepts every press that the application can handle", () => {
  const browser = createBrowser(["stay", "stay"]);
  browser.tap();
  // The second tap finds the front entry on show and adds nothing.
  browser.tap();
  expect(browser.back()).toBe(true);
  expect(browser.back()).toBe(true);
  expect(browser.answers).toEqual([]);
});

afterEach(() => vi.unstubAllGlobals());

it("works for players who have pressed nothing since the landing page", () => {
  vi.stubGlobal("navigator", { userActivation: { hasBeenActive: true } });
  expect(createBrowser(["stay"]).back()).toBe(true);
});

it("leaves the page only after two quick presses", async () => {
  const browser = createBrowser([]);
  browser.tap();
  expect(browser.back()).toBe(true);
  // After 2000 ms the page has returned to its front entry, so the next press counts as a first
  // one again. At 1999 ms it still stands on the spare entry, and Back leaves.
  await browser.clock.advance(2000);
  expect(browser.back()).toBe(true);
  await browser.clock.advance(1999);
  expect(browser.back()).toBe(false);
});

it("leaves the page after two presses of the browser's shortcut", () => {
  const browser = createBrowser([]);
  browser.tap();
  browser.press({ altKey: true });
  expect(browser.back()).toBe(true);
  // Without the check for `altKey`, this key would add the front entry again, and the second press
  // would only reach the spare one.
  browser.press({ altKey: true });
  expect(browser.back()).toBe(false);
});

it("the second press also leaves if the visitor followed section links before", () => {
  // The tap turns three entries into null, null, spare, front. The second press lands on a null
  // entry, from which the code itself goes back until the page is left.
  const browser = createBrowser([], 2);
  browser.tap();
  expect(browser.back()).toBe(true);
  expect(browser.back()).toBe(false);
});

it("a tap between two presses means that the player stays", () => {
  const browser = createBrowser([]);
  browser.tap();
  expect(browser.back()).toBe(true);
  browser.tap();
  expect(browser.back()).toBe(true);
});
