/*
 * Runs the retry loop of `awaitUser` on a manual clock against scripted answers, noting the second
 * of each request and the ids it reports.
 */
import { expect, test } from "vitest";
import { createManualClock } from "../manualClock";
import { awaitUser, type UserLoad } from "./userChannelHook";

/**
 * Returns the times in seconds at which the user was requested, if the server gives these answers.
 */
async function attempts(answers: UserLoad[]) {
  const clock = createManualClock();
  const asked: number[] = [];
  const found: unknown[] = [];
  const load = async () => {
    asked.push(clock.now() / 1000);
    return answers.shift()!;
  };
  awaitUser(load, clock, (id) => found.push(id));
  await clock.advance(300_000);
  return { asked, found };
}

test("keeps trying to subscribe to the user's channel, but not after the session has ended", async () => {
  const failure = { me: null, status: 500 };
  const failures = Array.from({ length: 6 }, () => failure);
  // The delay doubles from 2 to 16 seconds, and the next one, 32, is capped at 30, which gives 0,
  // 2, 6, 14, 30, 60 and 90.
  expect(await attempts([...failures, { me: { id: 7 }, status: 200 }])).toEqual({
    asked: [0, 2, 6, 14, 30, 60, 90],
    found: [7],
  });
  expect(await attempts([failure, { me: null, status: 401 }])).toEqual({
    asked: [0, 2],
    found: [],
  });
});
