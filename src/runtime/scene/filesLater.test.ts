// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { GameEngine } from "@/runtime/engine/engine";
import { ensureCanvasTexture } from "./canvasTexture";
import { showFilesLater } from "./filesLater";
import { openTestScene } from "./testScene";

// Vitest moves this call above the imports, so `filesLater` already receives the fake when it
// loads.
vi.mock("./canvasTexture", () => ({ ensureCanvasTexture: vi.fn() }));

it("draws nothing for a board that has been left, whose textures are gone", async () => {
  vi.useFakeTimers();
  const { scene, close } = await openTestScene(new GameEngine.Scene("test"));
  // Closing has to come first: the scene is checked before any drawing starts.
  close();
  const ball = { key: "ball", address: "/ball.webp", width: 10, height: 10, paint() {} };
  // Zero means here that no file was tried, not that all have loaded.
  expect(await showFilesLater(scene, [ball])).toBe(0);
  expect(ensureCanvasTexture).not.toHaveBeenCalled();
  vi.useRealTimers();
});
