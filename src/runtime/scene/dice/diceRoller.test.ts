// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { createDiceRoller, type DiceRoller } from "./diceRoller";

const onThrow = vi.fn();
const showFaces = vi.fn();
let dice: DiceRoller;

beforeEach(() => {
  // The roller measures with `performance.now` and waits with `setTimeout`, so both must follow
  // the fake clock for exact times.
  vi.useFakeTimers();
  vi.clearAllMocks();
  const element = document.body.appendChild(document.createElement("button"));
  dice = createDiceRoller({ element, count: 2, showFaces, onThrow });
});

afterEach(() => {
  vi.useRealTimers();
  // The flag sits on the root element, which outlives a test, and would keep later dice still.
  delete document.documentElement.dataset.reducedMotion;
});

/** Milliseconds from the throw until the dice have landed. */
async function landingTime(answerAfter: number | null): Promise<number> {
  const start = performance.now();
  // Null skips `spin`, so `land` has to throw the dice itself.
  if (answerAfter !== null) {
    dice.spin();
    await vi.advanceTimersByTimeAsync(answerAfter);
  }
  // An interrupted roll gives false, which becomes 0 below and can't pass for a landing time.
  const landed = dice.land().then((value) => value && performance.now() - start);
  await vi.advanceTimersByTimeAsync(1000);
  return Number(await landed);
}

// Without a spin, the pauses grow from 54 by 9 up to 108, which makes 567 ms; the next is cut from
// 117 to 53, so the dice land at exactly 620. After 2000 ms that end has passed, and they land at
// once.
it.each([
  ["a quick answer", 100, 620],
  ["a late answer", 2000, 2000],
  ["another player's roll", null, 620],
])("the dice of %s land in time", async (_, answerAfter, time) => {
  expect(await landingTime(answerAfter)).toBe(time);
  expect(onThrow).toHaveBeenCalledOnce();
  expect(dice.rolling).toBe(false);
  for (const [faces] of showFaces.mock.calls) {
    expect(faces).toHaveLength(2);
    expect(faces.every((face: number) => face >= 1 && face <= 6)).toBe(true);
  }
});

it("doesn't tumble with reduced motion", async () => {
  document.documentElement.dataset.reducedMotion = "true";
  expect(await landingTime(100)).toBe(100);
  expect(showFaces).not.toHaveBeenCalled();
});

it("reports an interrupted roll", async () => {
  const first = dice.land();
  // The second call settles the first with false but joins the same throw, so the sound isn't
  // repeated.
  const second = dice.land();
  dice.stop();
  expect(await Promise.all([first, second])).toEqual([false, false]);
  // Gives a forgotten timer the chance to fire before the last checks.
  await vi.advanceTimersByTimeAsync(1000);
  expect(onThrow).toHaveBeenCalledOnce();
  expect(dice.rolling).toBe(false);
});
