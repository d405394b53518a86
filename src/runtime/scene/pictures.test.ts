// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { loadPictures } from "./pictures";

afterEach(() => vi.unstubAllGlobals());

/** Files whose address says so come at once; the others fail. */
class FileImage {
  onload = () => {};
  onerror = () => {};
  set src(address: string) {
    queueMicrotask(address.includes("good") ? this.onload : this.onerror);
  }
}

it.each([
  ["good.webp", 0, ["the file"]],
  ["lost.webp", 0, ["painted"]],
  ["good.webp", 9, []],
])("makes a texture of %s on a board with status %i", async (address, status, expected) => {
  vi.stubGlobal("Image", FileImage);
  const drawn: string[] = [];
  const context = { drawImage: () => drawn.push("the file"), save() {}, scale() {}, restore() {} };
  const frame = { data: { sourceSize: {} } };
  const texture = { context, refresh() {}, get: () => frame };
  const game = { renderer: {} };
  const scene = {
    ...{ game, sys: { game, settings: { status } } },
    textures: { exists: (key: string) => key === "kept", createCanvas: () => texture },
  };
  const picture = { address, width: 10, height: 10, paint: () => drawn.push("painted") };
  await loadPictures(scene as never, [
    { ...picture, key: "kept" },
    { ...picture, key: "new" },
  ]);
  expect(drawn).toEqual(expected);
});
