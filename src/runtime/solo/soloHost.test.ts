import { expect, it, vi } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { StateMeta } from "../contract";
import type { SoloSession } from "./soloGame";
import { createSoloHost } from "./soloHost";

/** A run that counts its steps and moves, and is completed at `goal`. */
function open(options: { moves?: boolean; goal?: number; stepMs?: number } = {}) {
  const { moves = false, goal = Infinity, stepMs = 0 } = options;
  const clock = createManualClock();
  let count = 0;
  let workedMs = 0;
  const session: SoloSession = {
    state: () => count,
    dispatch: () => void count++,
    snapshot: () => count,
    score: () => count,
    completed: () => count >= goal,
    ...(moves && {
      advance() {
        count++;
        workedMs += stepMs;
      },
      cancelInput: vi.fn(),
    }),
  };
  const save = vi.fn();
  const states: [unknown, StateMeta][] = [];
  const host = createSoloHost(session, save, () => {}, {
    now: () => clock.now() + workedMs,
    after: clock.after,
  });
  host.onState((state, meta) => states.push([state, meta]));
  return {
    host,
    clock,
    session,
    save,
    states,
    count: () => count,
    afterFrame: () => clock.advance(0),
  };
}

const settled = () => new Promise((resolve) => setTimeout(resolve));

it("delivers the state soon after each accepted move, and saves it after it was drawn", async () => {
  const { host, save, states, clock } = open();
  await settled();
  expect(host.sendIntent({ type: "move" }, 7)).toBe("accepted");
  expect([save.mock.calls.length, states.length]).toEqual([0, 1]);
  await clock.advance(20);
  expect(save).toHaveBeenCalledOnce();
  expect(states[1]).toEqual([1, { seq: 1, answers: 7, deadline: null, turnSeconds: 0 }]);
});

it("accepts nothing during a pause, except for play time from before", () => {
  const { host, count } = open();
  host.lifecycle.pause();
  const answers = ["move", "time"].map((type) => host.sendIntent({ type }, 1));
  expect([answers, count()]).toEqual([["refused", "accepted"], 1]);
  host.lifecycle.resume();
  expect(host.sendIntent({ type: "move" }, 2)).toBe("accepted");
});

it("starts a real-time run paused, and slows down after a slow frame instead of jumping", () => {
  const { host, count } = open({ moves: true });
  const frame = (ms: number) => host.simulation?.advance(ms);
  frame(100);
  expect(count()).toBe(0);
  host.lifecycle.resume();
  frame(250);
  expect(count()).toBe(12);
  for (const nonsense of [Number.NaN, -1, Infinity]) frame(nonsense);
  frame(1000 / 120);
  expect(count()).toBe(13);
});

it("limits the time for catching up", () => {
  const { host, count } = open({ moves: true, stepMs: 2 });
  host.lifecycle.resume();
  host.simulation?.advance(100);
  expect(count()).toBe(3);
});

it("saves a real-time run between frames: every two seconds, at its goal, on a pause and at the end", async () => {
  const { host, save, afterFrame } = open({ moves: true, goal: 300 });
  host.lifecycle.resume();
  const seconds = (count: number) => {
    for (let frame = 0; frame < 60 * count; frame++) host.simulation?.advance(1000 / 60);
  };
  seconds(1.9);
  await afterFrame();
  expect(save).toHaveBeenCalledTimes(0);
  seconds(0.2);
  expect(save).toHaveBeenCalledTimes(0);
  await afterFrame();
  expect(save).toHaveBeenCalledTimes(1);
  seconds(0.5);
  await afterFrame();
  expect(save).toHaveBeenCalledTimes(2);
  host.lifecycle.pause();
  host.dispose();
  host.dispose();
  await afterFrame();
  expect(save).toHaveBeenCalledTimes(4);
});

it("`block` stops it for good: it neither saves nor continues", async () => {
  const { host, save, states } = open();
  host.block();
  host.lifecycle.resume();
  host.lifecycle.checkpoint();
  expect([host.lifecycle.paused(), host.sendIntent({ type: "time" }, 1)]).toEqual([
    true,
    "refused",
  ]);
  host.dispose();
  await settled();
  expect([save.mock.calls.length, states.length]).toEqual([0, 0]);
});

it("refuses a real-time session without `cancelInput`", () => {
  const { session } = open({ moves: true });
  const careless = { ...session, cancelInput: undefined };
  expect(() => createSoloHost(careless, vi.fn(), vi.fn())).toThrow("input cancellation");
});
