/*
 * Checks with a fake `AudioContext` that the page never has two contexts made by taps and games
 * together, and that a game's end doesn't silence the shared one. The fake records its instances,
 * and each test imports the module anew.
 */
import { beforeEach, expect, test, vi } from "vitest";

class Context {
  static made: Context[] = [];
  /**
   * Starts suspended, so only a call of `resume` can bring it to `running`.
   */
  state = "suspended";
  constructor() {
    Context.made.push(this);
  }
  async resume() {
    this.state = "running";
  }
  async suspend() {
    this.state = "suspended";
  }
}

/** A game that treats its sound as the engine does: its end puts the context to sleep. */
function openGame({ sharedAudioConfig, attachSharedAudio }: typeof import("./sharedAudio")) {
  const audio = sharedAudioConfig();
  const endings = new Set<() => void>();
  const sound = { destroy: () => void audio.context?.suspend() };
  endings.add(sound.destroy);
  const events = {
    once: (_event: string, listener: () => void) => endings.add(listener),
    off: (_event: string, listener: () => void) => endings.delete(listener),
  };
  attachSharedAudio({ config: { audio }, sound, events });
  return { audio, end: () => endings.forEach((ending) => void ending()) };
}

beforeEach(() => {
  // The module keeps its context in a variable, which would otherwise carry over to the next test.
  vi.resetModules();
  vi.stubGlobal("AudioContext", Context);
  Context.made = [];
});

test("the first tap wakes one context, which outlives the games that use it", async () => {
  const audio = await import("./sharedAudio");
  audio.resumeSharedAudio();
  const [context] = Context.made;
  const game = openGame(audio);
  expect(game.audio.context).toBe(context);
  game.end();
  expect(context!.state).toBe("running");
  // Once the game has ended, a direct `suspend` must take effect again.
  await context!.suspend();
  expect(context!.state).toBe("suspended");
});

test("no second context is made beside a game that opened before any tap", async () => {
  const audio = await import("./sharedAudio");
  const game = openGame(audio);
  audio.resumeSharedAudio();
  expect(Context.made).toHaveLength(0);
  game.end();
  // With the game gone, nothing holds the tap back, so it creates the first context.
  audio.resumeSharedAudio();
  expect(Context.made).toHaveLength(1);
});
