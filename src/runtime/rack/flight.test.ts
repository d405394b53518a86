// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { flyFrom, flyTo } from "./flight";

let card: HTMLElement;
let finish: () => void;
let fail: () => void;
const animate = vi.fn();

/** The card is laid out 100 wide but shown at half that size, centred at 25,30. */
beforeEach(() => {
  vi.useFakeTimers();
  card = document.body.appendChild(document.createElement("div"));
  card.getBoundingClientRect = () => new DOMRect(0, 0, 50, 60);
  // Gives `poseAt` a scale of 50 / 100 = 0.5, by which it divides distances on the screen.
  Object.defineProperty(card, "offsetWidth", { value: 100 });
  // The flight awaits this promise, and the stall timer's call of `finish` resolves it too.
  const finished = new Promise<void>((resolve, reject) => {
    [finish, fail] = [resolve, reject];
  });
  card.animate = animate.mockReset().mockReturnValue({ finished, finish, cancel: vi.fn() });
});

afterEach(() => {
  vi.useRealTimers();
  // Left set, it would make later flights end without an animation.
  delete document.documentElement.dataset.reducedMotion;
});

/** Nothing is drawn in tests, as in a hidden tab. */
const nextFrame = () => vi.advanceTimersByTimeAsync(100);

const BOX = new DOMRect(100, 110, 50, 40);
/**
 * The centres are 125,130 and 25,30: 100 apart each way on the screen, so 200 before scaling by
 * 0.5.
 */
const AWAY = { transform: "translate(200px, 200px) rotate(5deg) scale(1)", opacity: 0.5 };
const HOME = { transform: "none", opacity: 1 };

it.each([
  ["from", flyFrom, [AWAY, HOME]],
  ["to", flyTo, [HOME, AWAY]],
])("flies %s the centre of a box on a table shown at half size", async (_, fly, frames) => {
  fly(card, BOX, { ms: 300, turn: 5, opacity: 0.5 });
  // `animate` isn't called until the wait for layout is over.
  await nextFrame();
  expect(animate.mock.calls[0]![0]).toEqual(frames);
});

// Without frames, the stall timer ends the flight 300 + 1000 ms after the animation starts, hence
// 1300.
it.each<[string, boolean, () => unknown]>([
  ["lands", true, () => finish()],
  ["is cancelled", false, () => fail()],
  ["gets no frames", true, () => vi.advanceTimersByTimeAsync(1300)],
])("resolves a flight that %s", async (_, landed, end) => {
  const flight = flyFrom(card, BOX, { ms: 300 });
  await nextFrame();
  await end();
  expect(await flight).toBe(landed);
});

it("ends at once with reduced motion", async () => {
  document.documentElement.dataset.reducedMotion = "true";
  // No timers are advanced, so this also shows that the flight doesn't wait for layout.
  expect(await flyTo(card, BOX, { ms: 300 })).toBe(true);
  expect(animate).not.toHaveBeenCalled();
});
