// @vitest-environment happy-dom
import { act, useLayoutEffect } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { createStore, type Store } from "../store";
import { useStoreAfterPaint } from "./useStoreAfterPaint";

/**
 * Slightly longer than a faked frame of 16 ms, so that one step also runs a timer set in that
 * frame.
 */
const FRAME_MS = 20;

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
beforeEach(() => {
  vi.useFakeTimers({
    toFake: ["setTimeout", "clearTimeout", "requestAnimationFrame", "cancelAnimationFrame"],
  });
});
afterEach(() => vi.useRealTimers());

function Part({ store }: { store: Store<string> }) {
  // The store changes before the hook subscribes.
  useLayoutEffect(() => store.set(`${store.get()}!`), [store]);
  return useStoreAfterPaint(store);
}

it("renders only the last of several changes, after the frame, but another store at once", async () => {
  const first = createStore("a");
  const second = createStore("x");
  const place = document.createElement("div");
  const root = createRoot(place);
  const show = (store: Store<string>) => act(async () => root.render(<Part store={store} />));
  const drawn = () => act(async () => void vi.advanceTimersByTime(FRAME_MS));

  await show(first);
  // No frame has passed yet: a change made before the subscription must show without waiting for
  // one.
  expect(place.textContent).toBe("a!");
  await act(async () => ["c", "d"].forEach(first.set));
  expect(place.textContent).toBe("a!");
  await drawn();
  expect(place.textContent).toBe("d");

  // The store is replaced while a change of the old one is still pending.
  first.set("e");
  await show(second);
  expect(place.textContent).toBe("x!");
  await drawn();
  // The frame requested for "e" has passed by now, and must not bring back the old store's value.
  expect(place.textContent).toBe("x!");
  second.set("y");
  await drawn();
  expect(place.textContent).toBe("y");
  await act(async () => root.unmount());
});

function Reader({ store, outdated }: { store: Store<string>; outdated: string[] }) {
  const value = useStoreAfterPaint(store);
  // Compares during the render, because an outdated value that is replaced right away wouldn't be
  // seen in the final text.
  if (value !== store.get()) outdated.push(value);
  return value;
}

it("renders no value that the store has replaced meanwhile", async () => {
  const store = createStore("a");
  const outdated: string[] = [];
  const root = createRoot(document.createElement("div"));
  await act(async () => root.render(<Reader store={store} outdated={outdated} />));
  // Inside `act`, React holds its renders back until the callback ends, so both changes come
  // before the render. One that used the value from the time of the frame would return "sent"
  // while the store already holds "answered", and would be recorded.
  await act(async () => {
    store.set("sent");
    // The render is scheduled, but hasn't run yet.
    vi.advanceTimersByTime(FRAME_MS);
    store.set("answered");
  });
  expect(outdated).toEqual([]);
  await act(async () => root.unmount());
});
