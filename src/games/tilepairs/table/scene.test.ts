// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { Engine } from "@/runtime/engine/engine";
import { openTestScene } from "@/runtime/scene/testScene";
import { freePairs, withoutPair } from "../board";
import { createTilePairsSession } from "../session";
import type { TilePairsState } from "../state";
import { type TileBoardView, TilePairsScene } from "./scene";

// The scene draws its textures on canvases, so the test puts the helper from testTextures in place
// of the real one.
vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// Taking a tile resets its depth before the selection is cleared. The later call to lower it then
// finds nothing to do and leaves the fade running. Otherwise it would stop the fade and the tile
// would stay visible.
it("a taken tile disappears, even if the player had selected it again meanwhile", async () => {
  const { scene, play, close } = await openTestScene(new TilePairsScene(() => {}));
  const state = createTilePairsSession()!.state() as TilePairsState;
  const pair = freePairs(state.privateBoard)[0]!;
  const view: TileBoardView = {
    selected: pair[0],
    interactive: true,
    pending: false,
    lifting: [],
    hint: null,
    covered: false,
  };
  scene.applyState(state, false, view);
  // Longer than the 110 ms of the lift, so the tile is fully raised before it is taken.
  await play(400);
  const taken = { ...state, privateBoard: withoutPair(state.privateBoard, pair) };
  scene.applyState(taken, true, { ...view, selected: null });
  await play(1000);
  const stones = scene.children.list.filter(({ type }) => type === "Container");
  const shown = (stones as Engine.GameObjects.Container[]).map(({ visible }) => visible);
  // Compares by index, so the containers must be in the order of the board positions.
  expect(shown).toEqual(taken.privateBoard.map((kind) => kind !== null));
  close();
});
