/*
 * Checks that the page and its games share one audio context and that a game's end leaves it
 * running. A fake `AudioContext` records each instance made, and `openGame` imitates the engine's
 * events and its habit of suspending sound on destroy.
 */
import { beforeEach, expect, test, vi } from "vitest";

class Context {
  static made: Context[] = [];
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

/** Like the engine's game, suspends its audio context when it ends. */
function openGame({ boardAudio, keepSharedAudio }: typeof import("./boardAudio")) {
  const audio = boardAudio();
  const endings = new Set<() => void>();
  const sound = { destroy: () => void audio.context?.suspend() };
  endings.add(sound.destroy);
  const events = {
    once: (_event: string, listener: () => void) => endings.add(listener),
    off: (_event: string, listener: () => void) => endings.delete(listener),
  };
  keepSharedAudio({ config: { audio }, sound, events });
  return { audio, end: () => endings.forEach((ending) => void ending()) };
}

beforeEach(() => {
  // Fresh modules forget the previous test's context, which is why the tests import inside their
  // bodies.
  vi.resetModules();
  vi.stubGlobal("AudioContext", Context);
  Context.made = [];
});

test("the first tap creates one audio context, which all later games share", async () => {
  const page = await import("@/core/sharedAudio");
  const board = await import("./boardAudio");
  page.resumeSharedAudio();
  const [context] = Context.made;
  const game = openGame(board);
  expect(game.audio.context).toBe(context);
  game.end();
  expect(context!.state).toBe("running");
  // Suspending must work again afterwards, since the ending game replaces `suspend` only for a
  // moment.
  await context!.suspend();
  expect(context!.state).toBe("suspended");
});

test("no second context is created beside a game that opened before any gesture", async () => {
  const page = await import("@/core/sharedAudio");
  const board = await import("./boardAudio");
  const game = openGame(board);
  page.resumeSharedAudio();
  // The open game counts as having its own audio until it is destroyed.
  expect(Context.made).toHaveLength(0);
  game.end();
  page.resumeSharedAudio();
  expect(Context.made).toHaveLength(1);
});
