/*
 * Checks which links and pages `openStore` opens, and when. A fake phone records them in order
 * and, if it has the store, reports being hidden as soon as a link is followed. The clock is moved
 * by hand, so the wait takes no real time.
 */
import { expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import { STORE_LINKS } from "@/core/native/storeLinks";
import { openStore, STORE_WAYS, type StoreWay } from "./openStore";

function createPhone({ hasStore }: { hasStore: boolean }) {
  const clock = createManualClock();
  const opened: string[] = [];
  let hide = () => {};
  const press = (way: StoreWay) =>
    openStore(way, {
      clock,
      follow(link) {
        opened.push(link.replace(/=.*/, ""));
        // Runs during `follow`, so `openStore` must register its callback before it follows the
        // link.
        if (hasStore) hide();
      },
      browse: (page) => opened.push(page),
      onHidden(callback) {
        hide = callback;
        return () => {
          hide = () => {};
        };
      },
    });
  return { clock, opened, press };
}

it.each(["bazaar", "myket"] as const)(
  "opens %s, or its web page if the application isn't installed",
  async (channel) => {
    const way = STORE_WAYS[channel].update(16);
    const withStore = createPhone({ hasStore: true });
    withStore.press(way);
    await withStore.clock.advance(5000);
    // A single entry after 5000 ms shows that hiding cancelled the page.
    expect(withStore.opened).toEqual([expect.stringMatching(`^${channel}://`)]);

    const without = createPhone({ hasStore: false });
    without.press(way);
    without.press(way); // a double tap opens one page
    // One millisecond before the wait of 1500 ms ends, only the two links were opened.
    await without.clock.advance(1499);
    expect(without.opened).toHaveLength(2);
    await without.clock.advance(5000);
    expect(without.opened.slice(2)).toEqual([STORE_LINKS[channel]]);
  },
);

it.each([
  [16, "tarnivo-direct-16.0.0.apk", "/download/android/direct?version=16"],
  [null, "tarnivo-direct-14.0.0.apk", "/download/android/direct"],
  [0, "tarnivo-direct-14.0.0.apk", "/download/android/direct"],
  [10_001, "tarnivo-direct-14.0.0.apk", "/download/android/direct"],
])("finds version %s of the direct download", (latest, file, page) => {
  const { opened, press } = createPhone({ hasStore: false });
  press(STORE_WAYS.direct.update(latest));
  press(STORE_WAYS.direct.alternative(latest));
  expect(opened).toEqual([expect.stringMatching(`/${file}$`), expect.stringContaining(page)]);
  // `stringContaining` would also accept a version after the path.
  expect(opened[1]!.endsWith(page)).toBe(true);
});
