// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from "vitest";
import { GameEngine } from "@/runtime/engine/engine";
import { bindSweep, HOLD_MS } from "./press";

const { POINTER_DOWN: DOWN, POINTER_MOVE: MOVE, POINTER_UP: UP } = GameEngine.Input.Events;

/**
 * Default pointer for a replayed event. Press duration is 0 unless a step sets `upTime`, so
 * advancing the fake clock doesn't change it.
 */
const AT_REST = { id: 1, button: 0, x: 0, y: 0, downX: 0, downY: 0, downTime: 0, upTime: 0 };

type Step = [event: string, pointer?: object] | number;

/**
 * Replays pointer events on cell 7; numbers are pauses in milliseconds. Returns the callbacks
 * called.
 */
function pressOn(steps: Step[]): string[] {
  const heard: string[] = [];
  const listeners = new Map<string, (pointer: unknown) => void>();
  const source = {
    // Keeps one listener per event name, shared by all the emitters of the fake scene.
    on: (event: string, listener: () => void) => listeners.set(event, listener),
    once() {},
  };
  const scene = {
    input: source,
    events: source,
    game: { events: source },
    scale: { displayScale: { x: 2, y: 2 } },
  };
  const press = bindSweep(scene as never, {
    hitTest: () => 7,
    onTap: (cell) => heard.push(`tap ${cell}`),
    onFlag: (cell) => heard.push(`flag ${cell}`),
    onHold: () => {},
  });
  // "lock" is not a pointer event: it cancels the press from outside.
  for (const step of steps) {
    if (typeof step === "number") vi.advanceTimersByTime(step);
    else if (step[0] === "lock") press.cancel();
    else listeners.get(step[0])!({ ...AT_REST, ...step[1] });
  }
  return heard;
}

beforeEach(() => {
  // Vitest runs the returned function after each test, which restores the real timers.
  vi.useFakeTimers();
  return () => vi.useRealTimers();
});

const rightButton = { button: 2 };

// Trailing pauses of `HOLD_MS` reveal a timer that was left running: the tap must not be followed
// by a flag. On the busy phone, no time passes before the release, so the flag comes from `upTime`
// alone, and the pause afterwards must not add a second one.
it.each([
  ["a tap", [[DOWN], 100, [UP], HOLD_MS], ["tap 7"]],
  ["a held press, once and at once", [[DOWN], HOLD_MS, HOLD_MS], ["flag 7"]],
  ["a held press with its release", [[DOWN], HOLD_MS, [UP], HOLD_MS], ["flag 7"]],
  ["a held press on a busy phone", [[DOWN], [UP, { upTime: HOLD_MS }], HOLD_MS], ["flag 7"]],
  ["a press that moves away", [[DOWN], [MOVE, { x: 22 }], HOLD_MS, [UP]], []],
  ["the right button", [[DOWN, rightButton], HOLD_MS, [UP, rightButton]], ["flag 7"]],
  ["a second finger", [[DOWN], [DOWN, { id: 2 }], [UP, { id: 2 }], [UP]], ["tap 7"]],
  ["a field that is locked meanwhile", [[DOWN], ["lock"], HOLD_MS, [UP]], []],
] satisfies [string, Step[], string[]][])("%s", (_name, steps, heard) => {
  expect(pressOn(steps)).toEqual(heard);
});
