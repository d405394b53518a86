// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, onTestFinished, vi } from "vitest";
import "@/i18n/language";
import { ToastProvider } from "./ToastProvider";
import { type PushToast, useToast } from "./useToast";

let push: PushToast;

function Page() {
  push = useToast();
  return null;
}

function openPage() {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  vi.useFakeTimers();
  const root = createRoot(document.createElement("div"));
  onTestFinished(() => {
    act(() => root.unmount());
    vi.useRealTimers();
  });
  act(() =>
    root.render(
      <ToastProvider>
        <Page />
      </ToastProvider>,
    ),
  );
}

const toast = () => document.querySelector(".ds-toast");
const aMinute = () => act(() => vi.advanceTimersByTime(60_000));

it("keeps a toast only while the mouse is over it, not over an earlier one that was withdrawn", () => {
  openPage();
  const hint = new AbortController();
  act(() => push({ message: "hint", until: hint.signal }));
  const enter = new PointerEvent("pointerover", { bubbles: true, pointerType: "mouse" });
  act(() => void toast()!.dispatchEvent(enter));
  aMinute();
  expect(toast()?.textContent).toContain("hint");
  act(() => hint.abort());
  act(() => push({ message: "saved" }));
  expect(toast()?.textContent).toContain("saved");
  aMinute();
  expect(toast()).toBeNull();
});

it("keeps a toast that arrived in a hidden page until the player has seen it", () => {
  const visibility = vi.spyOn(document, "visibilityState", "get").mockReturnValue("hidden");
  onTestFinished(() => visibility.mockRestore());
  openPage();
  act(() => push({ message: "The match has begun" }));
  aMinute();
  expect(toast()).not.toBeNull();
  visibility.mockReturnValue("visible");
  act(() => void document.dispatchEvent(new Event("visibilitychange")));
  act(() => vi.advanceTimersByTime(3000));
  expect(toast()).not.toBeNull();
  aMinute();
  expect(toast()).toBeNull();
});
