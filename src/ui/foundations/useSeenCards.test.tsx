// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { useSeenCards } from "./useSeenCards";

// Tells React that updates are wrapped in `act`; otherwise it logs warnings.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

const seen = vi.fn();

function List() {
  const refOf = useSeenCards(seen);
  return <li ref={refOf("match", 3)} />;
}

let look: (ratio: number) => void;
beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal(
    "IntersectionObserver",
    class {
      /**
       * Keeps the callback of the hook, so that the test can report any visible share without a
       * real layout.
       */
      constructor(callback: (entries: object[]) => void) {
        const target = () => document.querySelector("li");
        look = (intersectionRatio) => callback([{ target: target(), intersectionRatio }]);
      }
      observe() {}
      unobserve() {}
    },
  );
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it("reports a card that was visible for a second while the page was visible", async () => {
  const root = createRoot(document.body.appendChild(document.createElement("ul")));
  await act(async () => root.render(<List />));
  const page = vi.spyOn(document, "visibilityState", "get").mockReturnValue("visible");

  look(0.6);
  vi.advanceTimersByTime(900);
  // Less than half is visible after 900 ms, which cancels the timer 100 ms before it would report.
  look(0.4);
  vi.advanceTimersByTime(2000);
  expect(seen).not.toHaveBeenCalled();

  page.mockReturnValue("hidden");
  // This timer runs out while the page is hidden, so nothing is reported. Showing the page again
  // doesn't start a new one.
  look(0.6);
  vi.advanceTimersByTime(1000);
  page.mockReturnValue("visible");
  vi.advanceTimersByTime(5000);
  expect(seen).not.toHaveBeenCalled();

  look(0.7);
  vi.advanceTimersByTime(1000);
  expect(seen.mock.calls).toEqual([["match", 3]]);
  // Starts another timer, which unmounting must cancel: React calls the ref with null, and the
  // count stays at one.
  look(0.7);
  await act(async () => root.unmount());
  vi.advanceTimersByTime(1000);
  expect(seen).toHaveBeenCalledOnce();
});
