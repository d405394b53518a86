/*
 * Runs the sound loader and player against fakes. In the first test every request waits until the
 * test answers it, so the order of loading can be followed step by step until the scene ends. The
 * second calls the player twice and changes only the state of the audio context in between.
 */
import { afterEach, expect, it, vi } from "vitest";
import { loadSounds, playSceneSfx } from "./loadSounds";

afterEach(() => vi.unstubAllGlobals());

it("loads two sounds at a time, and stops when the board is closed", async () => {
  const asked: { file: string; answer(response: Response): void }[] = [];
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
  const files = () => asked.map(({ file }) => file);

  loadSounds(scene as never, "/game/", {
    move: "a.wav",
    hit: "b.wav",
    win: "c.wav",
    lose: "d.wav",
  });
  await vi.waitFor(() => expect(files()).toEqual(["/game/a.wav", "/game/b.wav"]));
  // A 404 isn't requested again, so this turn goes on to `win` while `hit` still waits.
  asked[0]!.answer(new Response(null, { status: 404 }));
  await vi.waitFor(() => expect(files()).toHaveLength(3));
  events.dispatchEvent(new Event("shutdown"));
  // This turn would take `lose` next, but the signal is already aborted. `win` stays unanswered,
  // so awaiting `loadSounds` would hang.
  asked[1]!.answer(new Response(null, { status: 404 }));
  await new Promise((resolve) => setTimeout(resolve, 5));
  expect(files()).toHaveLength(3);
});

it("leaves out the sounds of moves that come while the page is in the background", () => {
  const started = vi.fn();
  const node = { connect: () => node, playbackRate: {}, gain: {}, start: started };
  const context = { state: "suspended", createBufferSource: () => node, createGain: () => node };
  const sound = { context, destination: {}, gameLostFocus: true };
  const scene = { sound, cache: { audio: { get: () => ({}) } }, game: null };
  playSceneSfx(scene as never, "move");
  expect(started).not.toHaveBeenCalled();
  // A running context is enough, although `gameLostFocus` is still true.
  context.state = "running";
  playSceneSfx(scene as never, "move");
  expect(started).toHaveBeenCalledOnce();
});
