// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { loadPictures } from "./pictures";

afterEach(() => vi.unstubAllGlobals());

/** Files whose address says so come at once, or when they are asked for again; the others fail. */
class FileImage {
  static asked = 0;
  onload = () => {};
  onerror = () => {};
  set src(address: string) {
    FileImage.asked += 1;
    const comes = address.includes("good") || (address.includes("late") && FileImage.asked > 1);
    queueMicrotask(comes ? this.onload : this.onerror);
  }
}

it.each([
  ["good.webp", 0, ["the file"]],
  ["lost.webp", 0, ["painted"]],
  ["late.webp", 0, ["painted", "the file"]],
  ["good.webp", 9, []],
])("makes a texture of %s on a board with status %i", async (address, status, expected) => {
  vi.stubGlobal("Image", FileImage);
  FileImage.asked = 0;
  const drawn: string[] = [];
  const context = { drawImage: () => drawn.push("the file"), save() {}, scale() {}, restore() {} };
  const frame = { data: { sourceSize: {} } };
  const texture = { context, clear() {}, refresh() {}, get: () => frame };
  const game = { renderer: {} };
  const scene = {
    game,
    sys: { game, settings: { status } },
    textures: {
      exists: (key: string) => key === "kept",
      createCanvas: () => texture,
      get: () => texture,
    },
  };
  const picture = { address, width: 10, height: 10, paint: () => drawn.push("painted") };
  await loadPictures(scene as never, [
    { ...picture, key: "kept" },
    { ...picture, key: "new" },
  ]);
  await vi.waitFor(() => expect(drawn).toEqual(expected));
});
