// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from "vitest";
import { createRack, type Rack } from "./rack";

const draw = vi.fn();
const onPick = vi.fn();
const onRefuse = vi.fn();
let rack: Rack;

/** Capital letters are available. */
const hold = (keys: string) =>
  rack.update([...keys].map((key) => ({ key, label: key, available: key === key.toUpperCase() })));
const focused = () => (document.activeElement as HTMLElement).dataset.key;
/**
 * The rack listens on the container, so the event has to bubble.
 */
const press = (key: string) =>
  document.activeElement!.dispatchEvent(new KeyboardEvent("keydown", { key, bubbles: true }));

// The paragraph is a child that the rack doesn't own; new buttons are inserted before it.
beforeEach(() => {
  vi.clearAllMocks();
  document.body.innerHTML = "<div><p>hand</p></div>";
  rack = createRack({
    element: document.querySelector("div")!,
    className: "card",
    draw,
    onPick,
    onRefuse,
  });
});

it("keeps elements, order and focus while the hand changes", () => {
  hold("aBCd");
  // With no current key yet, the tab stop goes to the first available item, not to the first item.
  expect(document.querySelector("[tabindex='0']")).toBe(rack.buttonOf("B"));
  const kept = rack.buttonOf("C")!;
  kept.focus();
  hold("CdE");
  expect(rack.buttonOf("C")).toBe(kept);
  expect(focused()).toBe("C");
  expect([...document.querySelectorAll("button")].map(({ dataset }) => dataset.key)).toEqual([
    "C",
    "d",
    "E",
  ]);
  // C was at index 0 of the old hand, so the item now at index 0 gets the focus, even though it is
  // unavailable.
  hold("dE");
  expect(focused()).toBe("d");
  // Four faces for the first hand and one for E; buttons that stay aren't drawn again.
  expect(draw).toHaveBeenCalledTimes(5);
});

it("doesn't take the focus if it was elsewhere", () => {
  hold("AB");
  hold("B");
  expect(document.activeElement).toBe(document.body);
});

// Arrows follow the screen, so in a right-to-left row ArrowRight goes back in the list. Home and
// End follow the list order.
it.each([
  ["ltr", "ArrowRight", "C"],
  ["rtl", "ArrowRight", "A"],
  ["rtl", "ArrowLeft", "C"],
  ["ltr", "Home", "A"],
  ["ltr", "End", "D"],
])("moves in a %s row by %s", (direction, key, expected) => {
  document.querySelector("div")!.style.direction = direction;
  hold("ABCD");
  rack.buttonOf("B")!.focus();
  press(key);
  expect(focused()).toBe(expected);
});

it("moves between the lines of a hand that wraps", () => {
  hold("ABCDE");
  for (const [index, key] of [..."ABCDE"].entries()) {
    // Nothing is laid out in tests, so the places are set by hand: A, B and C in the first line, D
    // and E below A and B.
    const place = new DOMRect((index % 3) * 50, Math.floor(index / 3) * 60, 50, 60);
    rack.buttonOf(key)!.getBoundingClientRect = () => place;
  }
  rack.buttonOf("C")!.focus();
  press("ArrowDown");
  // From C at left 100, D scores 60 * 1000 + 100 and E 60 * 1000 + 50, so E is nearer.
  expect(focused()).toBe("E");
  press("ArrowDown");
  // There is no line below, so the focus stays.
  expect(focused()).toBe("E");
  press("ArrowUp");
  expect(focused()).toBe("B");
});

it("only available items can be picked", () => {
  hold("aB");
  // Unavailable buttons only have `aria-disabled`, so the click still arrives and is refused.
  rack.buttonOf("a")!.click();
  rack.buttonOf("B")!.click();
  expect(onPick.mock.calls).toEqual([["B"]]);
  expect(onRefuse.mock.calls).toEqual([["a"]]);
});

it("scrolls to the available items when they change, and not otherwise", () => {
  const seen: unknown[] = [];
  Element.prototype.scrollIntoView = function (this: HTMLElement) {
    seen.push(this.dataset.key);
  };
  for (const keys of ["abCD", "abCD", "abcd", "abCD", "aBCD"]) {
    hold(keys);
    rack.showChoice();
  }
  // The second hand offers the same keys and doesn't scroll. The third offers none, which clears
  // the remembered keys, so the fourth scrolls to C again.
  expect(seen).toEqual(["C", "C", "B"]);
  Reflect.deleteProperty(Element.prototype, "scrollIntoView");
});
