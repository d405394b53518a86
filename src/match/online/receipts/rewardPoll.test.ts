/*
 * Checks when the reward poll reads and which state it shows afterwards, without waiting for real
 * time. `open` starts a poll on a manual clock and records the second of each read. Tests change
 * `world` while the poll runs, to alter the next answer or hide the page.
 */
import { expect, test } from "vitest";
import { createManualClock } from "@/core/manualClock";
import { type RewardFetch, startRewardPoll } from "./rewardPoll";

const PENDING = { kind: "pending", value: null } as const;

function open(answer: RewardFetch<string> = PENDING) {
  const clock = createManualClock();
  const world = { answer, visible: true };
  const readAt: number[] = [];
  const poll = startRewardPoll<string>({
    clock,
    mayRead: () => world.visible,
    async read() {
      readAt.push(clock.now() / 1000);
      return world.answer;
    },
  });
  return { clock, world, readAt, poll };
}

test("polls at growing intervals for a minute, and can be triggered again", async () => {
  const { clock, world, readAt, poll } = open();
  await clock.advance(120_000);
  // The waits double from 1 to 4 seconds and then stay at 5. The last is only 3, from 57 to 60,
  // because the deadline cuts it short.
  expect(readAt).toEqual([0, 1, 3, 7, 12, 17, 22, 27, 32, 37, 42, 47, 52, 57, 60]);
  expect(poll.view.get()).toMatchObject({ pending: true, exhausted: true });

  world.answer = { kind: "ready", value: "rewards" };
  poll.wake();
  await clock.advance(0);
  expect(poll.view.get()).toMatchObject({ result: "rewards", pending: false, exhausted: false });
  poll.wake();
  await clock.advance(60_000);
  // The 15 reads above and the one after the first `wake`. The second `wake` does nothing, since
  // the result is final.
  expect(readAt).toHaveLength(16);
});

test("pauses while the page is hidden, and polls at once when it is visible", async () => {
  const { clock, world, readAt, poll } = open();
  await clock.advance(2000);
  world.visible = false;
  poll.rest();
  await clock.advance(300_000);
  world.visible = true;
  poll.wake();
  await clock.advance(1000);
  // `wake` comes at 2 + 300 seconds and starts the waits again at one second.
  expect(readAt).toEqual([0, 1, 302, 303]);
});

test.each([
  ["failed", { failed: true, pending: true }],
  ["unavailable", { unavailable: true, pending: false }],
  ["none", { pending: false, failed: false }],
] as const)("stops polling after %s", async (kind, state) => {
  const { clock, readAt, poll } = open({ kind, value: null });
  await clock.advance(60_000);
  // Even `failed`, which stays pending, isn't read again without a `wake`.
  expect(readAt).toEqual([0]);
  expect(poll.view.get()).toMatchObject(state);
});
