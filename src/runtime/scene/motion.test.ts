// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { pulse, tweenTo } from "./motion";
import { openTestScene, type TestScene } from "./testScene";
import { walkPath } from "./walkPath";

let board: TestScene<Engine.Scene>;
let piece: Engine.GameObjects.Image;

// The fake timers must be in place before a motion starts, because `tweenTo` sets its stall timer
// with `setTimeout`.
beforeEach(async () => {
  vi.useFakeTimers();
  board = await openTestScene(new GameEngine.Scene("board"));
  piece = board.scene.add.image(0, 0, "");
});

afterEach(() => {
  board.close();
  vi.useRealTimers();
  delete document.documentElement.dataset.reducedMotion;
});

// Each row names an ending, the expected result, the final `x` (null if it isn't checked) and the
// step that causes it. In the last row no frames are played: the stall timer fires 100 + 1000 ms
// after the start, within the 1200 ms, and puts the piece at its end.
it.each<[string, boolean, number | null, () => unknown]>([
  ["arrives", true, 100, () => board.play(100)],
  ["is killed", false, null, () => board.scene.tweens.killTweensOf(piece)],
  ["is removed", false, null, () => board.scene.tweens.getTweens()[0]!.remove()],
  ["loses its piece", false, null, () => piece.destroy()],
  ["loses its scene", false, null, () => board.scene.scene.stop()],
  ["gets no frames", true, 100, () => vi.advanceTimersByTimeAsync(1200)],
])("resolves a motion that %s", async (_, arrived, x, end) => {
  const motion = tweenTo(board.scene, piece, { x: 100 }, { ms: 100 });
  await board.play(40);
  expect(piece.x).toBeGreaterThan(0);
  expect(piece.x).toBeLessThan(100);
  await end();
  await board.play(20);
  expect(await motion).toBe(arrived);
  if (x !== null) expect(piece.x).toBe(x);
});

it("continues when the phone's clock is set back", async () => {
  tweenTo(board.scene, piece, { x: 100 }, { ms: 100 });
  await board.play(40);
  // One hour back. The 40 ms before and 80 ms after it together exceed the 100 ms of the motion.
  vi.setSystemTime(Date.now() - 3_600_000);
  await board.play(80);
  expect(piece.x).toBe(100);
});

it("ends at once with reduced motion", async () => {
  document.documentElement.dataset.reducedMotion = "true";
  tweenTo(board.scene, piece, { x: 100 }, { ms: 100 });
  // Nothing is awaited or played here: the end values must be set before `tweenTo` returns.
  expect(piece.x).toBe(100);
  tweenTo(board.scene, piece, { x: 0 }, { ms: 100, yoyo: true });
  // With `yoyo` the piece would end where it started, so it isn't moved to 0.
  expect(piece.x).toBe(100);
  walkPath(board.scene, piece, [{ x: 7, y: 8 }], { ms: 100 });
  expect([piece.x, piece.y]).toEqual([7, 8]);
});

it("moves a piece through every point of its path", async () => {
  const steps: number[] = [];
  const seen: string[] = [];
  const path = [
    { x: 10, y: 0 },
    { x: 10, y: 10 },
  ];
  const ms = (step: number) => (step === 0 ? 100 : 40);
  const walk = walkPath(board.scene, piece, path, { ms, hop: 1.2, onStep: (s) => steps.push(s) });
  // Nine frames of 20 ms are 180 ms, enough for both steps of 100 and 40 ms.
  for (let frame = 0; frame < 9; frame++) {
    await board.play(20);
    seen.push(`${Math.round(piece.x)},${Math.round(piece.y)}`);
  }
  expect(await walk).toBe(true);
  expect(steps).toEqual([0, 1]);
  // The corner must be reached, not cut.
  expect(seen).toContain("10,0");
  expect([piece.x, piece.y, piece.scale]).toEqual([10, 10, 1]);
});

it("pulses a few times and returns to its start values", async () => {
  // Two beats there and back take 2 * 2 * 100 = 400 ms. At 120 ms the first way back has just
  // begun, so `alpha` is still near 0.4.
  pulse(board.scene, piece, { alpha: 0.4 }, { ms: 100, beats: 2 });
  await board.play(120);
  expect(piece.alpha).toBeLessThan(0.6);
  await board.play(400);
  expect(piece.alpha).toBe(1);
  expect(board.scene.tweens.getTweens()).toEqual([]);

  const stop = pulse(board.scene, piece, { alpha: 0.4 }, { ms: 100 });
  // After one way `alpha` is near its lowest value, so only `stop` can bring it back to 1 at once.
  await board.play(100);
  stop();
  expect(piece.alpha).toBe(1);
});
