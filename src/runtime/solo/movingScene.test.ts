// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { openTestScene } from "../scene/testScene";
import { MovingScene } from "./movingScene";
import { createSoloHost } from "./soloHost";

/**
 * Each `renderState` call adds one entry to both lists, so their length counts the drawings.
 */
class Track extends MovingScene<{ metres: number }> {
  drawn: number[] = [];
  /** The distance at each drawing, including the time since the last step. */
  exact: number[] = [];
  protected createBoard(): void {}
  protected renderState({ metres }: { metres: number }): void {
    this.drawn.push(metres);
    // At one metre per step and 120 steps per second, this adds the unfinished part of a step: 12
    // metres and 1/240 s ahead give 12.5.
    this.exact.push(metres + 120 * this.frame.ahead);
  }
}

/** The run advances by one metre per step and ends at `goal`. */
async function openTrack(goal = Infinity) {
  const run = { metres: 0 };
  const host = createSoloHost(
    {
      state: () => run,
      dispatch() {
        // Far more than the steps add in these short plays, so a distance above 1000 proves that
        // the input arrived.
        run.metres += 1000;
      },
      snapshot: () => run,
      score: () => 0,
      canResume: () => run.metres < goal,
      advance: () => void run.metres++,
      cancelInput() {},
    },
    () => {},
    () => {},
  );
  const opened = await openTestScene(new Track("track"));
  const { scene } = opened;
  scene.simulation = host.simulation!;
  scene.applyState(run);
  // With `animate` set, this only marks the run as changed and wakes the board; the next frame
  // draws it.
  return { ...opened, run, host, push: () => scene.applyState(run, true) };
}

beforeEach(() => vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] }));
afterEach(() => void vi.useRealTimers());

it("draws a run once per frame, and during a pause only after a change or a resize", async () => {
  const { scene, play, close, host, push } = await openTrack();
  expect(scene.drawn).toEqual([0]);
  host.lifecycle.resume();
  push();
  await play(60);
  push();
  // A frame lasts 20 ms here: three frames follow the first drawing, and neither `push` draws by
  // itself.
  expect(scene.drawn).toHaveLength(4);

  host.lifecycle.pause();
  host.sendIntent({ type: "time" }, 1);
  push();
  await play(100);
  // Five frames pass, but the first one clears `isOutdated`, so the other four draw nothing.
  expect(scene.drawn.length).toBe(5);
  expect(scene.drawn.at(-1)).toBeGreaterThan(1000);

  scene.scale.setGameSize(scene.scale.width, 400);
  await play(100);
  expect(scene.drawn.length).toBe(6);
  close();
});

it("advances by the real time from the first frame on", async () => {
  const { scene, play, close, host, run } = await openTrack();
  host.lifecycle.resume();
  await play(1000);
  expect(run.metres).toBe(120);
  // `slice(1)` shifts the indexes by one, so `exact[index]` is the drawing before `at`.
  const strides = scene.exact.slice(1).map((at, index) => at - scene.exact[index]!);
  // 120 m/s for 0.02 s is 2.4 metres, although whole steps advance by 2 or 3.
  for (const stride of strides) expect(stride).toBeCloseTo(2.4);
  close();
});

it("sleeps once the run has ended and its last scene is drawn", async () => {
  const { scene, play, close, host, push } = await openTrack(12);
  host.lifecycle.resume();
  await play(200);
  // Twelve steps take 100 ms, so the second half of this time is already still.
  expect([scene.drawn.at(-1), scene.isStill()]).toEqual([12, true]);
  scene.isFinale = true;
  const before = scene.drawn.length;
  await play(100);
  scene.isFinale = false;
  await play(100);
  // All five frames of the finale draw; the five after it don't.
  expect(scene.drawn.length).toBe(before + 5);
  push();
  await play(100);
  expect(scene.drawn.length).toBe(before + 6);
  close();
});
