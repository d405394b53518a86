// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { Engine } from "@/runtime/engine/engine";
import type { BoardPicture } from "@/runtime/scene/pictures";
import { openTestScene } from "@/runtime/scene/testScene";
import { position } from "../testPosition";
import { textureOf } from "./pieces";
import { CheckersScene } from "./scene";

vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));
// Registers a blank image under each real key, so sprites can be created by `textureOf` without
// files. Returning true lets the scene go on to render.
vi.mock("@/runtime/scene/pictures", () => ({
  async loadPictures({ textures }: Engine.Scene, pictures: readonly BoardPicture[]) {
    for (const { key } of pictures) textures.addImage(key, new Image());
    return true;
  },
}));

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it("moves the right piece even if the board hasn't shown how it got there", async () => {
  const callbacks = { isTurned: () => false, onSquareTap() {}, onPick: () => false };
  const { scene, play, close } = await openTestScene(
    new CheckersScene({ ...callbacks, onDrop: () => false }),
  );
  scene.applyState(position(".w...... ..r....."));
  const lastMove = {
    player: 2,
    from: { row: 1, col: 2 },
    path: [{ row: 2, col: 3 }],
    captures: [],
    promoted: false,
  };
  // The last move starts at row 1, column 2, where the scene still shows a red man, but the new
  // board has a white man on its goal. The red sprite is moved there and must change its texture.
  // The white sprite from the first row is removed, so the white texture can only come from that
  // change.
  scene.applyState(
    position("........ ........ ...w.... ........ ........ r.......", { lastMove }),
    true,
  );
  while (scene.busy) await play(100);
  // The list also holds graphics, which may have no texture, hence the optional access below.
  const textures = scene.children.list.map((item) => (item as Engine.GameObjects.Image).texture);
  expect(textures.map((texture) => texture?.key)).toContain(textureOf("w"));
  close();
});
