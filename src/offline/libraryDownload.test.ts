/*
 * Runs the download loop on a manual clock, so that waits of minutes pass at once. The scene
 * records the start time of each round and the last progress shown. Tests change its `answer` and
 * `allowed` between clock advances, and the next round or wake picks that up. The last test passes
 * raw replies straight to `readRound`.
 */
import { expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { LibraryProgress } from "@/core/update/libraryProgress";
import { createLibraryDownload, type LibraryRound, readRound } from "./libraryDownload";

/**
 * The -1 marks the failure. Tests that override `remaining` with a count turn this into a
 * successful round.
 */
const FAILED: LibraryRound = {
  ready: false,
  remaining: -1,
  total: 0,
  otherBuild: false,
  isStorageFull: false,
};

function createScene() {
  const clock = createManualClock(10_000);
  const scene = {
    clock,
    allowed: true,
    answer: FAILED,
    rounds: [] as number[],
    progress: null as LibraryProgress | null,
  };
  const download = createLibraryDownload({
    clock,
    allowed: () => scene.allowed,
    async round() {
      scene.rounds.push(clock.now());
      return scene.answer;
    },
    showProgress: (progress) => {
      scene.progress = progress;
    },
    stored: () => {},
  });
  return { scene, clock, download };
}

it("downloads in rounds, and pauses while the player is active", async () => {
  const { scene, clock, download } = createScene();
  scene.answer = { ...FAILED, remaining: 8, total: 20 };
  download.wake();
  await clock.advance(2500);
  // Wake at 10_000 plans a round for 13_000. This touch at 12_500 is only 500 ms old by then, so
  // the round is put off by 2000 ms, to 15_000.
  download.touched();
  await clock.advance(500);
  expect(scene.rounds).toEqual([]);
  await clock.advance(2000);
  expect(scene.rounds).toEqual([15_000]);
  expect(scene.progress).toEqual({ phase: "preparing", done: 12, total: 20 });

  scene.allowed = false;
  // Waking while downloads aren't allowed cancels the round planned for 15_500 and sets no new
  // timer.
  download.wake();
  await clock.advance(60_000);
  expect(scene.progress?.phase).toBe("waiting");
  expect(scene.rounds).toHaveLength(1);

  scene.allowed = true;
  scene.answer = { ...FAILED, ready: true, remaining: 0, total: 20 };
  download.wake();
  await clock.advance(3000);
  expect(scene.progress).toEqual({ phase: "ready", done: 20, total: 20 });
});

it("distinguishes a full storage from a lost connection, and continues when there is space", async () => {
  const { scene, clock, download } = createScene();
  scene.answer = { ...FAILED, remaining: 8, total: 20 };
  download.wake();
  await clock.advance(3000);
  scene.answer = readRound({ ready: false, remaining: -1, isStorageFull: true }, "own");
  await clock.advance(500);
  expect(scene.progress).toEqual({ phase: "full", done: 12, total: 20 });
  scene.answer = { ...FAILED, remaining: 4, total: 20 };
  // The failed round at 13_500 kept the count of 12 and planned a retry 30 seconds later.
  await clock.advance(30_000);
  expect(scene.progress).toEqual({ phase: "preparing", done: 16, total: 20 });
});

it("retries at growing intervals while nothing can be stored", async () => {
  const { scene, clock, download } = createScene();
  download.wake();
  await clock.advance(3000);
  await clock.advance(1_000_000);
  // `slice(1)` shifts the indexes by one, so `before` points at the preceding round. Doubling 240
  // would give 480, but the wait is capped at 300 seconds.
  const gaps = scene.rounds.slice(1).map((at, before) => (at - scene.rounds[before]!) / 1000);
  expect(gaps.slice(0, 5)).toEqual([30, 60, 120, 240, 300]);
});

// In the last row the total is below the remainder, so it becomes 0, and `ready` is overruled
// because two files are left.
it.each([
  [null, FAILED],
  [{ ready: true, remaining: "0" }, FAILED],
  [
    { ready: false, remaining: -1, build: "other" },
    { ...FAILED, otherBuild: true },
  ],
  [
    { ready: true, remaining: 2, total: 1 },
    { ...FAILED, remaining: 2 },
  ],
])("reads %j", (reply, round) => {
  expect(readRound(reply, "own")).toEqual(round);
});
