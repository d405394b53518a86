// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { loadPictures, showFilesLater } from "./pictures";

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** Files named "good" load, those named "late" load at the second request, and others fail. */
class FileImage {
  /**
   * Counts the requests of all instances, so the test resets it for each row.
   */
  static asked = 0;
  onload = () => {};
  onerror = () => {};
  set src(address: string) {
    FileImage.asked += 1;
    const comes = address.includes("good") || (address.includes("late") && FileImage.asked > 1);
    // The handler is read now but runs after the setter has returned, so it must be assigned
    // before `src`.
    queueMicrotask(comes ? this.onload : this.onerror);
  }
}

const EMPTY = { save() {}, scale() {}, restore() {} };

// The last column lists what is drawn, in order. A late file first gets its substitute and is then
// drawn over it. With status 9 the board is closed, so even a file that loads draws nothing.
it.each([
  ["good.webp", 0, ["the file"]],
  ["lost.webp", 0, ["painted"]],
  ["late.webp", 0, ["painted", "the file"]],
  ["good.webp", 9, []],
])("creates a texture from %s on a board with status %i", async (address, status, expected) => {
  vi.stubGlobal("Image", FileImage);
  FileImage.asked = 0;
  const drawn: string[] = [];
  const context = { drawImage: () => drawn.push("the file"), clearRect() {}, ...EMPTY };
  // All canvases share this context, so `drawn` records the first drawing and its replacement
  // together.
  vi.spyOn(HTMLCanvasElement.prototype, "getContext").mockReturnValue(context as never);
  const texture = { get: () => ({ data: { sourceSize: {} } }) };
  const source = { image: document.createElement("canvas"), texture, update() {} };
  const game = { renderer: {} };
  const scene = {
    game,
    sys: { game, settings: { status } },
    textures: {
      // The picture `kept` is skipped and requests no file, otherwise it would disturb the count
      // in `asked`.
      exists: (key: string) => key === "kept",
      addImage: () => texture,
      get: () => ({ source: [source] }),
    },
  };
  const picture = { address, width: 10, height: 10, paint: () => drawn.push("painted") };
  await loadPictures(scene as never, [
    { ...picture, key: "kept" },
    { ...picture, key: "new" },
  ]);
  // The late file arrives after `loadPictures` has resolved, which doesn't wait for it.
  await vi.waitFor(() => expect(drawn).toEqual(expected));
});

it("draws nothing for a board that has been left, whose textures are gone", async () => {
  const game = {};
  // There is no `textures` here, so reading a texture before checking that the board is open would
  // throw.
  const scene = { game, sys: { game, settings: { status: 9 } } };
  const ball = { key: "ball", address: "/ball.webp", width: 10, height: 10, paint() {} };
  expect(await showFilesLater(scene as never, [ball])).toBe(0);
});
