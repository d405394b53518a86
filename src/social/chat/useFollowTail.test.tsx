// @vitest-environment happy-dom
import { act, useRef, useState } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { useFollowTail } from "./useFollowTail";

const SCREEN_PX = 300;
const LINE_PX = 50;

let height = SCREEN_PX;
let top = 0;
let tail!: ReturnType<typeof useFollowTail>;

/** The test environment has no layout, so sizes are mocked. */
const GEOMETRY: PropertyDescriptorMap = {
  clientHeight: { get: () => SCREEN_PX },
  scrollHeight: { get: () => height },
  scrollTop: {
    get: () => top,
    set(wanted: number) {
      // Clamps like a browser does, so that setting `scrollTop` to `scrollHeight` ends at the last
      // screen: 500 px of content gives 200.
      top = Math.max(0, Math.min(wanted, height - SCREEN_PX));
    },
  },
};

function Room({ count }: { count: number }) {
  const list = useRef<HTMLDivElement>(null);
  const lines = Array.from({ length: count }, (_, seq) => ({ id: `${seq}`, seq }));
  tail = useFollowTail(list, lines);
  // Kept in state so that the ref callback stays the same across renders. It installs the mocked
  // sizes before the hook's layout effect measures the list.
  const [measure] = useState(() => (element: HTMLDivElement | null) => {
    list.current = element && Object.defineProperties(element, GEOMETRY);
  });
  return <div ref={measure} />;
}

it("stays at the newest message, unless the reader scrolls up", () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  const page = document.body.appendChild(document.createElement("div"));
  const root = createRoot(page);
  const show = (count: number) => {
    height = Math.max(SCREEN_PX, count * LINE_PX);
    act(() => root.render(<Room count={count} />));
  };
  const scrolled = () => act(() => void page.firstChild!.dispatchEvent(new Event("scroll")));

  show(10);
  // The scroll event fires after more messages have arrived.
  height += 5 * LINE_PX;
  // The end is now 250 px below, beyond the slack, but `top` is still 200, where the list last was
  // at its end. Only a smaller position counts as leaving.
  scrolled();
  expect(tail.away).toBe(false);
  show(15);
  expect(top).toBe(15 * LINE_PX - SCREEN_PX);

  // Moves from 450 to 300, above the last end position and 150 px from the end.
  top -= 3 * LINE_PX;
  scrolled();
  expect(tail.away).toBe(true);
  show(17);
  expect(tail.unseen).toBe(2);
  act(() => tail.jumpToLatest());
  expect(top).toBe(17 * LINE_PX - SCREEN_PX);
  expect(tail).toMatchObject({ away: false, unseen: 0 });
  act(() => root.unmount());
});
