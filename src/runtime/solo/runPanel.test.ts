// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { closeTopLayer } from "@/core/layerStack";
import { createRunPanel, type PanelPage } from "./runPanel";

const MENU: PanelPage = {
  name: "menu",
  title: "Garage",
  actions: [
    { action: "start", label: "Start" },
    { action: "map", label: "Map" },
  ],
};
/**
 * `finaleMs` counts only if the page follows play; otherwise the panel opens at once.
 */
const END: PanelPage = { ...MENU, name: "end", title: "Second place", finaleMs: 700 };

let root: HTMLElement;
/**
 * Set by `open`, which each test must call so that the cleanup stops its own panel.
 */
let stop: () => void;
const pressed = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  root = document.body.appendChild(document.createElement("div"));
  pressed.mockClear();
});
afterEach(() => {
  stop();
  root.remove();
  vi.useRealTimers();
});

function open() {
  const board = root.appendChild(document.createElement("div"));
  const onStage = vi.fn();
  const panel = createRunPanel(root, board, onStage);
  stop = panel.stop;
  // Listens in the bubbling phase, so it hears only the clicks that neither the panel nor its
  // pointer carry has stopped.
  root.addEventListener("click", ({ target }) => pressed((target as HTMLElement).dataset.action));
  const button = (action: string) => root.querySelector<HTMLElement>(`[data-action="${action}"]`)!;
  const send = (type: string, target: HTMLElement, pointerId: number) => {
    // A `detail` of 0 would count as a keyboard click, which the panel accepts even right after
    // opening.
    const init = { bubbles: true, pointerId, detail: type === "click" ? 1 : 0 };
    target.dispatchEvent(new PointerEvent(type, init));
  };
  return { board, panel, onStage, button, send };
}

it("covers the board at once in a menu, but after a run only when its end was visible", () => {
  const { board, panel, onStage } = open();
  panel.show(MENU);
  panel.show(null);
  panel.show(END);
  // The timer is already running, so this replaces the waiting page without starting a second
  // finale.
  panel.show({ ...END, title: "First place" });
  expect(board.dataset.run).toBe("finale");
  vi.advanceTimersByTime(700);
  expect(onStage.mock.calls.flat()).toEqual(["resting", "playing", "finale", "resting"]);
  const title = root.querySelector("h2")!;
  expect([title.textContent, document.activeElement === title]).toEqual(["First place", true]);
});

it("keeps the focused button if only texts change", () => {
  const { panel, button } = open();
  panel.show(MENU);
  button("map").focus();
  panel.show({ ...MENU, note: "12 stars" });
  // A page with the same name doesn't take the focus again, and the button for `map` is reused in
  // place.
  expect(document.activeElement).toBe(button("map"));
});

it("ignores fingers that were already down, and clicks that come too soon", () => {
  const { board, panel, button, send } = open();
  panel.show(MENU);
  panel.show(null);
  send("pointerdown", board, 4);
  panel.show(END);
  vi.advanceTimersByTime(700);
  // Finger 7 was never down during the run, so this click is stopped only because it comes within
  // 450 ms of the opening.
  send("click", button("start"), 7);
  vi.advanceTimersByTime(1000);
  send("pointerup", button("start"), 4);
  // The 450 ms are over, but finger 4 was down when the panel opened. It stays blocked for 600 ms
  // after it is lifted.
  send("click", button("start"), 4);
  expect(pressed).not.toHaveBeenCalled();
  send("pointerdown", button("start"), 5);
  send("pointerup", button("start"), 5);
  send("click", button("start"), 5);
  expect(pressed).toHaveBeenCalledExactlyOnceWith("start");
});

// At the bottom, the card covers 360 to 600, and at the top 0 to 240. The range 400 to 440 thus
// loses 40 pixels at the bottom and none at the top, so the card moves up. Without a range, it
// stays at the bottom.
it.each([
  ["what lies below the middle", { top: 400, bottom: 440 }, "top"],
  ["what lies above it", { top: 60, bottom: 100 }, "bottom"],
  ["nothing", null, "bottom"],
])("covers as little as possible of %s", (_, spared, side) => {
  const { board, panel } = open();
  const card = root.querySelector<HTMLElement>(".qeb-panel")!;
  // There is no real layout here, so both sizes are supplied by hand.
  board.getBoundingClientRect = () => new DOMRect(0, 0, 360, 600);
  card.getBoundingClientRect = () => new DOMRect(0, 0, 360, 240);
  panel.show({ ...END, spares: () => spared });
  expect(card.dataset.side).toBe(side);
  panel.show(MENU);
  expect(card.dataset.side).toBe("all");
});

it("the phone's Back button returns to the previous page, if there is one", () => {
  const { panel } = open();
  panel.show(MENU);
  expect(closeTopLayer()).toBe(false);
  panel.show({ ...MENU, name: "map", actions: [{ action: "menu", label: "Menu" }], back: "menu" });
  expect(closeTopLayer()).toBe(true);
  // No visible button has the action `levels`; the panel's hidden button sends it.
  panel.show({ ...MENU, name: "lesson", back: "levels" });
  expect(closeTopLayer()).toBe(true);
  expect(pressed.mock.calls).toEqual([["menu"], ["levels"]]);
  panel.show(null);
  expect(closeTopLayer()).toBe(false);
});
