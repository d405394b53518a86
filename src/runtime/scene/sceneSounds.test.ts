// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { loadImage } from "./canvasDrawing";
import { preloadSfx } from "./sceneSounds";

afterEach(() => vi.unstubAllGlobals());

it("fetches sounds when the pictures are there, two at a time, and none for a closed board", async () => {
  const images: { onload(): void }[] = [];
  // These pictures never load by themselves. Each instance is recorded, so that the test decides
  // when `onload` runs.
  vi.stubGlobal(
    "Image",
    class {
      onload = () => {};
      constructor() {
        images.push(this);
      }
    },
  );
  const asked: { file: string; answer(response: Response): void }[] = [];
  // A request stays pending until the test answers it, so the length of `asked` shows how many
  // downloads have begun.
  vi.stubGlobal("fetch", (file: string) => {
    return new Promise((answer) => asked.push({ file, answer }));
  });
  const events = new EventTarget();
  const scene = {
    events: {
      once: (name: string, end: () => void) => events.addEventListener(name, end),
      off() {},
    },
    sound: { context: {} },
    cache: { audio: { exists: () => false } },
  };

  // The picture has to be pending before the sounds are requested, or there would be nothing for
  // them to wait for.
  void loadImage("piece.webp");
  preloadSfx(scene as never, "/game/", {
    move: "a.wav",
    hit: "b.wav",
    win: "c.wav",
    lose: "d.wav",
  });
  // An absence can't be polled for, so this leaves a few real milliseconds in which a premature
  // request would show up.
  await new Promise((resolve) => setTimeout(resolve, 5));
  expect(asked).toEqual([]);
  images[0]!.onload();
  const files = () => asked.map(({ file }) => file);
  await vi.waitFor(() => expect(files()).toEqual(["/game/a.wav", "/game/b.wav"]));

  // A failed download also frees its place, so the third file follows.
  asked[0]!.answer(new Response(null, { status: 404 }));
  await vi.waitFor(() => expect(files()).toHaveLength(3));
  // The shutdown must precede the second answer, which would otherwise free a place for the fourth
  // file.
  events.dispatchEvent(new Event("shutdown"));
  asked[1]!.answer(new Response(null, { status: 404 }));
  await new Promise((resolve) => setTimeout(resolve, 5));
  expect(files()).toHaveLength(3);
});
