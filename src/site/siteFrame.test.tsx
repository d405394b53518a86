// @vitest-environment happy-dom
import { act, useRef } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { parseSiteGuides } from "./siteGuides";
import { useSiteMotion } from "./siteMotion";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

// In the first case the repeated "chess" counts once, "poker" isn't in the catalogue, and 7 and
// null aren't records, so one guide remains. Lists without a `fa` array give none.
it.each([
  [{ fa: [{ game: "chess" }, { game: "chess" }, { game: "poker" }, 7, null] }, ["/blog/chess/"]],
  [{ fa: [] }, []],
  [{ en: [{ game: "chess" }] }, []],
  [null, []],
  ["chess", []],
])("of %j the guides are %j", (list, urls) => {
  expect(parseSiteGuides(list).map(({ url }) => url)).toEqual(urls);
});

/**
 * Each id is the element's distance from the top of the viewport, which the mocked
 * `getBoundingClientRect` reads back as a number.
 */
function Page() {
  const page = useRef<HTMLDivElement>(null);
  useSiteMotion(page);
  return (
    <div ref={page}>
      <p id="-500" data-reveal="" />
      <p id="100" data-reveal="" />
      <p id="5000" data-reveal="" />
    </div>
  );
}

it("animates only sections that are still below the viewport", async () => {
  // Receives the observer's callback, so the test can report an intersection itself.
  let look: (entries: object[]) => void = () => {};
  // Must be in place before rendering, because the hook looks for the observer when it mounts.
  vi.stubGlobal(
    "IntersectionObserver",
    class {
      observe = vi.fn();
      unobserve = vi.fn();
      disconnect = vi.fn();
      constructor(callback: typeof look) {
        look = callback;
      }
    },
  );
  vi.spyOn(Element.prototype, "getBoundingClientRect").mockImplementation(function (this: Element) {
    return { top: Number(this.id) } as DOMRect;
  });
  const root = createRoot(document.body.appendChild(document.createElement("div")));
  const shown = () => [...document.querySelectorAll("[data-revealed]")].map(({ id }) => id);
  await act(async () => root.render(<Page />));
  expect(document.querySelector("[data-motion]")).not.toBeNull();
  // Elements at -500 and 100 start above the viewport's bottom edge and are revealed at once; the
  // one at 5000 waits for the observer.
  expect(shown()).toEqual(["-500", "100"]);
  look([{ isIntersecting: true, target: document.getElementById("5000") }]);
  expect(shown()).toEqual(["-500", "100", "5000"]);
  await act(() => root.unmount());
  // Unmounting puts back the scroll behaviour from before, which was unset.
  expect(document.documentElement.style.scrollBehavior).toBe("");
});
