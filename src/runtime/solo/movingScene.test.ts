// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { openTestScene } from "../scene/testScene";
import { MovingScene } from "./movingScene";
import { createSoloHost } from "./soloHost";

class Track extends MovingScene<{ metres: number }> {
  drawn: number[] = [];
  protected createBoard(): void {}
  protected renderState({ metres }: { metres: number }): void {
    this.drawn.push(metres);
  }
}

beforeEach(() => vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] }));
afterEach(() => void vi.useRealTimers());

it("draws a run once a frame, whatever else is told of it, and in a pause only what has changed", async () => {
  const run = { metres: 0 };
  const host = createSoloHost(
    {
      state: () => run,
      dispatch() {
        run.metres += 1000;
      },
      snapshot: () => run,
      score: () => 0,
      advance: () => void run.metres++,
      cancelInput() {},
    },
    () => {},
    () => {},
  );
  const { scene, play, close } = await openTestScene(new Track("track"));
  scene.simulation = host.simulation!;
  const push = () => scene.applyState(run, true);
  scene.applyState(run);
  expect(scene.drawn).toEqual([0]);

  host.lifecycle.resume();
  push();
  await play(60);
  push();
  expect(scene.drawn).toHaveLength(4);

  host.lifecycle.pause();
  host.sendIntent({ type: "time" }, 1);
  push();
  await play(100);
  expect(scene.drawn.length).toBe(5);
  expect(scene.drawn.at(-1)).toBeGreaterThan(1000);
  close();
});
