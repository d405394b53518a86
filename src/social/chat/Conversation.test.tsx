// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { Conversation } from "./Conversation";
import type { ChatMessage } from "./chatMessages";
import { readLines } from "./chatMessages";

const lineOf = (seq: number) => ({
  id: `${seq}`,
  seq,
  body: `line ${seq}`,
  user: { name: "Sara" },
});

it("screen readers read new messages aloud, but not older ones that the reader loads", () => {
  // React expects this flag wherever act is used, and warns without it.
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  // Must come before the first render, so that timers started by the component are fake too.
  vi.useFakeTimers();
  const page = document.body.appendChild(document.createElement("div"));
  const root = createRoot(page);
  const show = (busy: boolean, lines: readonly ChatMessage[]) =>
    act(() =>
      root.render(
        <Conversation label="Sara" lines={lines} empty={null} older={{ load() {}, busy }}>
          {({ id, body }) => <li key={id}>{body}</li>}
        </Conversation>,
      ),
    );
  // A missing attribute counts as read aloud, because a log is live by default.
  const isRead = () => page.querySelector('[role="log"]')!.getAttribute("aria-live") !== "off";
  const wait = () => act(() => vi.advanceTimersByTime(5000));

  const [older, newest] = readLines([lineOf(1), lineOf(2)]);
  show(false, [newest!]);
  wait();
  expect(isRead()).toBe(true);
  show(true, [newest!]);
  expect(isRead()).toBe(false);
  // The older line arrives in the same render that ends busy. The log must still be silent here,
  // or the loaded line would be read out; only the wait below turns it on again.
  show(false, [older!, newest!]);
  expect(isRead()).toBe(false);
  wait();
  expect(isRead()).toBe(true);
  act(() => root.unmount());
  vi.useRealTimers();
});
