// @vitest-environment happy-dom
import { Activity, act, type ReactNode } from "react";
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import "@/i18n/language";
import { closeTopLayer } from "@/core/layerStack";
import { LayerGate } from "../surfaces/LayerGate";
import { ConfirmModal } from "./ConfirmModal";
import { FullScreenGate } from "./FullScreenGate";
import { Sheet } from "./Sheet";

let root: Root;

// React's `act` expects this flag to be true and warns otherwise. Replacing the whole body also
// drops overlays that an earlier test rendered next to the root.
beforeEach(() => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  document.body.innerHTML = '<div id="root"></div>';
  root = createRoot(document.getElementById("root")!);
});
// Unmounting runs the layout effect cleanups, which unregister layers and remove the `keydown`
// listeners from the document. A layer left over from one test would otherwise answer Escape in
// the next.
afterEach(() => act(() => root.unmount()));

const show = (content: ReactNode) => act(() => root.render(content));
/**
 * Dispatched on the document, because that is where `useLayer` listens. `void` drops the boolean
 * result, so the callback returns nothing to `act`.
 */
const pressEscape = () =>
  act(() => void document.dispatchEvent(new KeyboardEvent("keydown", { key: "Escape" })));

it("a busy dialog stays open, but still handles Back", () => {
  const onClose = vi.fn();
  const question = { open: true, title: "x", confirmLabel: "yes", onConfirm: vi.fn(), onClose };
  show(<ConfirmModal {...question} busy />);
  const backdrop = document.querySelector<HTMLElement>(".ds-modal")!;
  pressEscape();
  act(() => backdrop.click());
  // True means that the press on Back was used up by the dialog, although `onClose` isn't called.
  expect(closeTopLayer()).toBe(true);
  expect(onClose).not.toHaveBeenCalled();

  show(<ConfirmModal {...question} />);
  pressEscape();
  act(() => backdrop.click());
  // One call comes from Escape and one from the click. The mock leaves `open` true, so the second
  // press still finds an open dialog.
  expect(onClose).toHaveBeenCalledTimes(2);
});

it("a sheet ignores the release of the finger that opened it", () => {
  const onClose = vi.fn();
  show(<Sheet open onClose={onClose} title="x" />);
  const backdrop = document.querySelector<HTMLElement>(".ds-sheet")!;
  // `detail: 1` marks a click made by a pointer. With 0 it would pass for a keyboard click, which
  // needs no start position.
  const lift = () =>
    act(() => void backdrop.dispatchEvent(new MouseEvent("click", { bubbles: true, detail: 1 })));
  // No `pointerdown` reached the backdrop before this click, as when a long press opens the sheet
  // under the finger.
  lift();
  expect(onClose).not.toHaveBeenCalled();
  // This press starts on the backdrop itself, so the same click now counts.
  act(() => void backdrop.dispatchEvent(new PointerEvent("pointerdown", { bubbles: true })));
  lift();
  expect(onClose).toHaveBeenCalledOnce();
});

it("returns the focus to the button that was busy", () => {
  const sheet = (busy: boolean) => (
    <Sheet open busy={busy} onClose={vi.fn()} title="x">
      <button type="button" disabled={busy} />
    </Sheet>
  );
  show(sheet(false));
  const button = document.querySelector<HTMLElement>(".ds-sheet__panel button")!;
  button.focus();
  // Disabling the focused button loses the focus, whether it falls to the body or stays on the
  // disabled element. `useFocusWhileBusy` treats both as lost and hands it to the panel.
  show(sheet(true));
  expect(document.activeElement).toBe(document.querySelector(".ds-sheet__panel"));
  // The button gets the focus back only because the panel still holds it. Focus that had moved
  // elsewhere would stay there.
  show(sheet(false));
  expect(document.activeElement).toBe(button);
});

it("layers behind a gate can't be closed, but those opened inside it can", () => {
  const closeBehind = vi.fn();
  const closeInside = vi.fn();
  const page = (inside: boolean) => (
    <>
      <FullScreenGate label="offline">
        <Sheet open={inside} title="inside" onClose={closeInside} />
      </FullScreenGate>
      <Sheet open title="behind" onClose={closeBehind} />
    </>
  );
  // Only the sheet behind the gate is open now, so neither Escape nor Back finds a layer that it
  // may close.
  show(page(false));
  pressEscape();
  expect(closeTopLayer()).toBe(false);
  show(page(true));
  // The inner sheet has to be rendered into the gate, not the body. `useOverlayContainer` gets
  // that element from the context.
  expect(document.querySelector(".ds-layer-gate .ds-sheet")).not.toBeNull();
  pressEscape();
  expect(closeTopLayer()).toBe(true);
  // Escape and `closeTopLayer` each ask once. The mock keeps the sheet open, so both reach it.
  expect(closeInside).toHaveBeenCalledTimes(2);
  expect(closeBehind).not.toHaveBeenCalled();
});

it("calls `onClosed` once, and restores the page", async () => {
  const onClosed = vi.fn();
  const sheet = (open: boolean) => <Sheet open={open} onClose={vi.fn()} onClosed={onClosed} />;
  // The repeated values render again without a change. Neither the initial `false` nor the second
  // one at the end may count as closing, and the page is usable again as soon as `open` is false.
  for (const open of [false, true, true, false, false]) {
    show(sheet(open));
    expect(document.getElementById("root")!.inert).toBe(open);
  }
  // `usePresence` may wait for an animation frame before it removes the sheet, so one frame passes
  // inside `act`.
  await act(async () => void (await new Promise(requestAnimationFrame)));
  expect(onClosed).toHaveBeenCalledOnce();
  expect(document.querySelector(".ds-sheet")).toBeNull();
});

it("a sheet that was closed while its screen was hidden is gone when the screen is shown again", () => {
  const screen = (mode: "visible" | "hidden", open: boolean) => (
    <Activity mode={mode}>
      <button type="button">here</button>
      <Sheet open={open} onClose={vi.fn()} />
    </Activity>
  );
  show(screen("visible", true));
  const panel = document.querySelector<HTMLElement>(".ds-sheet__panel")!;
  // An animation that never ends. If the sheet waited for it after the screen returns, it would
  // never go away.
  const leaving = { playState: "running", finished: new Promise(() => {}) };
  panel.getAnimations = () => [leaving as unknown as Animation];
  // Hiding and closing happen in one update. Layout effects don't run in a hidden `Activity`, so
  // `usePresence` learns of the closing only when the screen is shown.
  show(screen("hidden", false));
  document.querySelector("button")!.focus();
  show(screen("visible", false));
  expect(document.querySelector(".ds-sheet")).toBeNull();
  // The sheet is still present for a moment when the screen returns, and its layer effects run
  // again. The focus must nevertheless end up on the button.
  expect(document.activeElement?.textContent).toBe("here");
});

it("ignores presses during the exit animation", () => {
  const question = { title: "x", confirmLabel: "yes", onConfirm: vi.fn(), onClose: vi.fn() };
  show(<ConfirmModal {...question} open />);
  const panel = document.querySelector<HTMLElement>(".ds-modal__panel")!;
  // Keeps the exit animation running for the rest of the test, so the closed dialog stays in the
  // document.
  const leaving = { playState: "running", finished: new Promise(() => {}) };
  panel.getAnimations = () => [leaving as unknown as Animation];
  show(<ConfirmModal {...question} open={false} />);
  // Checks both, because an inert panel that was already removed would prove nothing about the
  // exit animation.
  expect(panel.isConnected && panel.inert).toBe(true);
});

it("moves back after a swipe if it can't be closed", () => {
  const onClose = vi.fn();
  const sheet = (busy: boolean) => <Sheet open busy={busy} onClose={onClose} title="x" />;
  show(sheet(true));
  const panel = document.querySelector<HTMLElement>(".ds-sheet__panel")!;
  // Drags the handle down by 200 pixels and returns the distance left after the release. The three
  // events share the default `pointerId`, so they count as one drag.
  const dragAway = () => {
    const handle = panel.querySelector(".ds-sheet__drag-handle")!;
    for (const [type, clientY] of [
      ["pointerdown", 0],
      ["pointermove", 200],
      ["pointerup", 200],
    ] as const) {
      act(() => void handle.dispatchEvent(new PointerEvent(type, { bubbles: true, clientY })));
    }
    return panel.style.getPropertyValue("--ds-dismiss-distance");
  };
  // The test DOM has no layout and would report a height of 0. With 400, the drag covers half of
  // the panel.
  Object.defineProperty(panel, "offsetHeight", { value: 400 });
  expect(dragAway()).toBe("0px");
  pressEscape();
  expect(onClose).not.toHaveBeenCalled();

  show(sheet(false));
  // The owner is told this time, but the mock leaves `open` true, so the panel has to move back as
  // well.
  expect(dragAway()).toBe("0px");
  expect(onClose).toHaveBeenCalledOnce();
});

it.each([
  [
    "the application",
    <FullScreenGate key="gate" label="x">
      {""}
    </FullScreenGate>,
  ],
  ["a notice", <LayerGate key="gate" icon="offline" title="x" />],
])("typing can continue when %s no longer covers the field", async (_, gate) => {
  // Like a browser, refuses to focus elements that are inert.
  const focus = HTMLElement.prototype.focus;
  // Replaced on the prototype, so that it also covers calls made by the overlay code.
  vi.spyOn(HTMLElement.prototype, "focus").mockImplementation(function (this: HTMLElement) {
    if (!this.closest("[inert]")) focus.call(this);
  });
  const page = (gated: boolean) => (
    <>
      <div inert={gated}>
        <input />
      </div>
      {gated && gate}
    </>
  );
  show(page(false));
  const field = document.querySelector("input")!;
  field.focus();
  // The field becomes inert in the same update that shows the gate, so it can't keep the focus.
  show(page(true));
  expect(document.activeElement).not.toBe(field);
  show(page(false));
  // Leaves one microtask for the focus to return after the update.
  await Promise.resolve();
  expect(document.activeElement).toBe(field);
  vi.restoreAllMocks();
});
