// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { openTestScene } from "@/runtime/scene/testScene";
import rules from "../rules";
import { WobblyTowerScene } from "./scene";

// An engine that draws nothing paints no textures.
vi.mock("@/runtime/scene/canvasTexture", () => ({
  ensureCanvasTexture: (_scene: unknown, key: string) => key,
  repaintCanvasTexture() {},
}));
vi.mock("@/runtime/scene/canvasDrawing", () => ({ loadImage: async () => null }));

const FRAME_MS = 20;
const HINTS = { mover: 0, mine: true, count: "" } as const;

it("lets a floor land in time although the answer sets the clock back by an hour", async () => {
  vi.useFakeTimers({ now: 10_000_000 });
  let aheadMs = 3_600_000;
  const now = () => Date.now() + aheadMs;
  const { scene, play, close } = await openTestScene(new WobblyTowerScene({ now, swing: now }));
  await play(FRAME_MS);
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const before = rules.initialState([1, 2], {}, random);
  scene.applyState(before, false, HINTS);
  expect(scene.shownState).toBe(before);

  scene.release(0, before.openingSeat);
  aheadMs = 0;
  const drop = { type: "drop", serverTimeMs: now() };
  const after = rules.applyMove(before, before.turn!, drop, random);
  scene.applyState(after, true, HINTS);
  expect(scene.busy).toBe(true);
  for (let passed = 0; passed < 1000; passed += FRAME_MS) {
    await vi.advanceTimersByTimeAsync(FRAME_MS);
    await play(FRAME_MS);
  }
  expect(scene.shownState).toBe(after);
  close();
  vi.useRealTimers();
});
