// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { drawnGraphics, openTestScene } from "@/runtime/scene/testScene";
import rules from "../rules";
import type { SeaPicture } from "./picture";
import { FleetDuelSeaScene } from "./scene";

vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));
vi.mock("@/runtime/scene/pictures", () => ({ loadPictures: async () => true }));

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// Covers the path without animation: `aimAt` draws the sight, and a state that isn't animated must
// clear it, since no landing will do so.
it("removes the crosshair of a shot if the match ends before the shot is shown", async () => {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const state = rules.initialState([1, 2], {}, random);
  const picture: SeaPicture = {
    side: "enemy",
    ships: [],
    wrecks: [],
    grid: state.grid[1]!,
    lastShot: null,
    targets: new Set(),
    staging: null,
  };
  // Empty callbacks are enough, because the test sends no input to the board.
  const { scene, close } = await openTestScene(new FleetDuelSeaScene({} as never));
  scene.applyState(state, false, picture);
  const before = drawnGraphics(scene);
  scene.aimAt({ row: 2, col: 3 });
  // Proves that the sight was really drawn. Without this check, the last comparison would also
  // pass if `aimAt` drew nothing.
  expect(drawnGraphics(scene)).not.toEqual(before);
  scene.applyState({ ...state, phase: "finished", turn: null, winner: 1 }, false, picture);
  expect(drawnGraphics(scene)).toEqual(before);
  close();
});
