/*
 * Checks that a sign-out whose push code arrives late leaves the next player's registration alone,
 * by holding the mocked module's import until the test releases it.
 */
import { expect, it, vi } from "vitest";
import { settle } from "@/core/manualClock";
import { sessionToken } from "@/core/session/sessionToken";
import { endPush, latePush } from "./latePush";

const push = { disable: vi.fn(async () => {}) };
let load = () => {};
vi.mock("./push", async () => {
  await new Promise<void>((resolve) => {
    load = resolve;
  });
  return { push };
});

it("signing out doesn't turn push messages off for the next player if the code loads late", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  sessionToken.set("7|first");
  const ended = endPush();
  // Exactly the patience of `endPush`, so its race ends through the timer while the import is
  // still held.
  await vi.advanceTimersByTimeAsync(1500);
  await ended;
  sessionToken.set("8|second");
  load();
  await latePush.fetch();
  await settle();
  expect(push.disable).not.toHaveBeenCalled();
  await endPush();
  expect(push.disable).toHaveBeenCalledTimes(1);
  vi.useRealTimers();
});
