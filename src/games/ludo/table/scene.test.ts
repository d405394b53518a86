// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { Engine } from "@/runtime/engine/engine";
import { openTestScene } from "@/runtime/scene/testScene";
import type { LudoState } from "../rules";
import { position } from "../testPosition";
import { LudoScene, type TableHints } from "./scene";

// With these replacements the scene needs no real canvas or image files, and loadPictures reports
// success at once, which LudoScene requires before it renders.
vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));
vi.mock("@/runtime/scene/pictures", () => ({ loadPictures: async () => true }));

/**
 * Makes the protected method public, so that a test can await the drawing itself.
 */
class DrawnScene extends LudoScene {
  override renderState(state: LudoState, animate: boolean, hints?: TableHints): Promise<void> {
    return super.renderState(state, animate, hints);
  }
}

const CALLBACKS = { onPawnTap() {}, onCapture() {}, controls: () => true, pieceLabel: String };

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it("can be closed while the die is rolling", async () => {
  const { scene, play, close } = await openTestScene(new DrawnScene(CALLBACKS));
  scene.applyState(position([[3, 9], []]));
  await play(100);
  const rolled = position([[3, 9], []], { phase: "move", dice: 2, lastRoll: 2, moveSeq: 1 });
  let land = () => {};
  const landing = new Promise<void>((resolve) => {
    land = resolve;
  });
  const hints = { landing, sent: false, celebrates: false };
  const drawing = scene.renderState(rolled, true, hints);
  // The order is the point of the test: the drawing is still waiting for the die when the scene
  // closes, and must then end without an error.
  close();
  land();
  await expect(drawing).resolves.toBeUndefined();
});

it("a pawn that joins a rival on the rival's start square keeps its shape", async () => {
  const { scene, play, close } = await openTestScene(new LudoScene(CALLBACKS));
  scene.applyState(position([[18], [0]]));
  scene.applyState(position([[20], [0]], { moveSeq: 1 }), true);
  // Long enough for the walk, the landing squash and the tween that sets the pair apart.
  await play(2000);
  // setUp adds the pawns before the board, four to a player, so index 0 is the moved pawn and
  // index 4 the rival's first.
  const pawns = scene.children.list as Engine.GameObjects.Image[];
  const [moved, , , , rival] = pawns.map(({ scaleX, scaleY }) => [scaleX, scaleY]);
  expect([moved, rival]).toEqual([
    [0.82, 0.82],
    [0.82, 0.82],
  ]);
  close();
});
