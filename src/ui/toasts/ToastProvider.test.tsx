// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, onTestFinished, vi } from "vitest";
import "@/i18n/language";
import { ToastProvider } from "./ToastProvider";
import { type PushToast, useToast } from "./useToast";

/**
 * Filled by `Page` when it renders, so that the test can push toasts from outside React.
 */
let push: PushToast;

function Page() {
  push = useToast();
  return null;
}

it("keeps a toast only while the mouse is over it, not over an earlier one that was withdrawn", () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  vi.useFakeTimers();
  const root = createRoot(document.createElement("div"));
  onTestFinished(() => {
    act(() => root.unmount());
    vi.useRealTimers();
  });
  const page = (
    <ToastProvider>
      <Page />
    </ToastProvider>
  );
  act(() => root.render(page));
  const toast = () => document.querySelector(".ds-toast");
  const aMinute = () => act(() => vi.advanceTimersByTime(60_000));

  const hint = new AbortController();
  act(() => push({ message: "hint", until: hint.signal }));
  // React derives `onPointerEnter` from `pointerover`, and the event must bubble to reach React's
  // listener.
  const enter = new PointerEvent("pointerover", { bubbles: true, pointerType: "mouse" });
  act(() => void toast()!.dispatchEvent(enter));
  // Far longer than the 3600 ms of a toast without a tone, so the hint can only remain because its
  // timer is paused.
  aMinute();
  expect(toast()?.textContent).toContain("hint");
  // The hint disappears without a pointer event, so the provider still remembers it as hovered
  // when the next toast comes.
  act(() => hint.abort());
  act(() => push({ message: "saved" }));
  expect(toast()?.textContent).toContain("saved");
  aMinute();
  expect(toast()).toBeNull();
});
