// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { openTestScene } from "@/runtime/scene/testScene";
import { playAll, position } from "../testPosition";
import { ChessScene } from "./scene";

// The test engine can't paint textures.
vi.mock("@/runtime/scene/pictures", () => ({ loadPictures: async () => true }));
// With no image, the scene skips repainting the board with its wooden frame.
vi.mock("@/runtime/scene/canvasDrawing", () => ({ loadImage: async () => null }));
vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));

// Animations advance only when the test plays time.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it("leaves no piece behind on a square that was left and entered during an animation", async () => {
  const callbacks = { onTap() {}, onPick: () => false, onDrop: () => false };
  const { scene, play, close } = await openTestScene(new ChessScene(callbacks));
  // No move below captures anything, so the number of drawn objects must end as it began.
  const start = position("r3k3/8/8/8/8/8/4P3/4K2B w - - 0 1");
  scene.applyState(start);
  const shown = scene.children.length;
  // Each state arrives without waiting for the previous animation. The rook leaves a8 and the
  // bishop then enters it, so a rook image still standing there would be one too many.
  for (const moves of ["e2e3", "e2e3 a8a5", "e2e3 a8a5 h1a8"]) {
    scene.applyState(playAll(start, moves), true);
  }
  while (scene.busy) await play(100);
  expect(scene.children.length).toBe(shown);
  close();
});
