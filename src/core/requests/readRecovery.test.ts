/*
 * Drives a read recovery through scripted failures on a manual clock, and checks when it reads,
 * which outcomes it passes on and what status it ends with. Page visibility is a plain flag, with
 * a callback that the test calls itself.
 */
import { expect, test } from "vitest";
import { createManualClock } from "../manualClock";
import { createReadRecovery, type ReadOutcome, type ReadRecoveryStatus } from "./readRecovery";

/** The server responds with these failures, and then with `mended`. */
function createScene(
  failures: { status: number; retryAfter?: number }[],
  retryWhileFailed = false,
) {
  const clock = createManualClock();
  const reads: number[] = [];
  const received: string[] = [];
  const page = { visible: true, becomeVisible: () => {} };
  let status: ReadRecoveryStatus | undefined;
  const recovery = createReadRecovery<string>(
    {
      async read(): Promise<ReadOutcome<string>> {
        reads.push(clock.now() / 1000);
        const failure = failures.shift();
        return failure ? { ok: false, ...failure } : { ok: true, value: "mended" };
      },
      receive: (outcome) => received.push(outcome.ok ? outcome.value : String(outcome.status)),
      changed: (next) => {
        status = next;
      },
      retryWhileFailed,
    },
    {
      clock,
      usable: () => page.visible,
      onUsable: (callback) => {
        page.becomeVisible = callback;
        return () => {};
      },
    },
  );
  return { recovery, clock, reads, received, page, status: () => status };
}

// Retries come 1 and then 3 seconds after a failure, at 1 and 4. The first two failures aren't
// passed on, but the third is. Background reads follow every 30 seconds, at 34 and 64, and each of
// their outcomes is received.
test.each([
  ["a short trouble is never shown", [503, 0], [0, 1, 4], ["mended"]],
  [
    "three failures are shown once, then reads go on in the background",
    [503, 503, 503, 500],
    [0, 1, 4, 34, 64],
    ["503", "500", "mended"],
  ],
  ["what is not there is not asked for again", [404], [0], ["404"]],
])("%s", async (_name, statuses, readAt, received) => {
  const scene = createScene(
    statuses.map((status) => ({ status })),
    true,
  );
  scene.recovery.retry();
  // Runs well past the last expected read at 64 seconds, so that a surplus one would show up in
  // the list.
  await scene.clock.advance(100_000);
  expect(scene.reads).toEqual(readAt);
  expect(scene.received).toEqual(received);
  expect(scene.status()).toEqual({ pending: false, recovering: false, retryAvailable: true });
});

test("doesn't read while the server asks to wait", async () => {
  const scene = createScene([{ status: 429, retryAfter: 60 }]);
  scene.recovery.retry();
  await scene.clock.advance(59_999);
  // One millisecond too early: the reads expected at the end, 0 and 60, leave no room for one from
  // this call.
  scene.recovery.retry();
  expect(scene.received).toEqual(["429"]);
  expect(scene.status()).toMatchObject({ pending: false, retryAvailable: false });
  await scene.clock.advance(1);
  expect(scene.status()).toMatchObject({ retryAvailable: true });
  scene.recovery.retry();
  await scene.clock.advance(0);
  expect(scene.reads).toEqual([0, 60]);
});

test("pauses while the page is hidden, and continues when it is visible", async () => {
  const scene = createScene([{ status: 0 }]);
  scene.recovery.retry();
  // Stops short of the 1 second at which the cases above retry first, so the page is already
  // hidden by then.
  await scene.clock.advance(500);
  scene.page.visible = false;
  await scene.clock.advance(60_000);
  expect(scene.reads).toEqual([0]);
  // Set before the callback runs, so that `usable` already answers true if it is asked from there.
  scene.page.visible = true;
  scene.page.becomeVisible();
  await scene.clock.advance(0);
  expect(scene.received).toEqual(["mended"]);
});
