// @vitest-environment happy-dom
import ProgramManager from "phaser/src/renderer/webgl/ProgramManager";
import BatchHandlerShape from "phaser/src/renderer/webgl/renderNodes/BatchHandlerShape";
import RenderNodeManager from "phaser/src/renderer/webgl/renderNodes/RenderNodeManager";
import GLTextureUnits from "phaser/src/renderer/webgl/wrappers/WebGLTextureUnitsWrapper";
import SceneStates from "phaser/src/scene/const";
import SoundManager from "phaser/src/sound/BaseSoundManager";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { openTestScene, type TestScene } from "../scene/testScene";
import { type Engine, GameEngine } from "./engine";
import {
  beforeMotion,
  detachSound,
  resumeFrames,
  SCENE_SHUT_DOWN,
  stopFrames,
  timersOf,
} from "./internals";

// `motion.test.ts` tests what happens to dropped tweens, and the clock that tweens follow.

let board: TestScene<Engine.Scene>;

// Each test gets its own board. The fake clock is installed before the scene opens, so that timers
// set while it opens follow that clock too.
beforeEach(async () => {
  vi.useFakeTimers();
  board = await openTestScene(new GameEngine.Scene("board"));
});

// The board closes while the fake clock is still installed, so that its timers are cleared by the
// same clock that set them.
afterEach(() => {
  board.close();
  vi.useRealTimers();
});

it("finds a timer from its creation to its end", async () => {
  board.scene.time.delayedCall(100, () => {});
  // No frame has run yet, so the clock still holds the timer in its list of pending insertions.
  // `timersOf` has to read both lists to find it.
  expect(timersOf(board.scene)).toHaveLength(1);
  await board.play(60);
  expect(timersOf(board.scene)).toHaveLength(1);
  // Together with the 60 above this makes 160, past the delay of 100, so the timer has ended.
  await board.play(100);
  expect(timersOf(board.scene)).toHaveLength(0);
});

it.each<[string, (scene: Engine.Scene) => unknown]>([
  ["a tween", ({ tweens }) => tweens.add({ targets: { x: 0 }, x: 1 })],
  ["a counter", ({ tweens }) => tweens.addCounter({})],
  ["a chain", ({ tweens }) => tweens.chain({ tweens: [] })],
  ["a timer", ({ time }) => time.delayedCall(1, () => {})],
  ["a sound", ({ sound }) => sound.play("none")],
  ["a download", ({ load }) => load.start()],
])("detects that a scene starts %s", (_, start) => {
  const heard = vi.fn();
  // This replaces methods on the scene's plugins, so it must come before `start`: earlier calls go
  // unnoticed. `delayedCall` itself isn't replaced, but it is detected because it calls
  // `addEvent`.
  beforeMotion(board.scene, heard);
  start(board.scene);
  expect(heard).toHaveBeenCalled();
});

it("excludes the time without frames from the clock", async () => {
  const { game } = board.scene;
  stopFrames(game);
  const before = game.loop.time;
  await vi.advanceTimersByTimeAsync(5000);
  resumeFrames(game);
  // `resumeFrames` adds the time since the last frame to `loop.time`, here about 5000 ms. The
  // limit leaves a tolerance of 100 ms.
  expect(game.loop.time - before).toBeGreaterThanOrEqual(4900);
  expect(game.loop.raf.isRunning).toBe(true);
});

it("can destroy the sound manager in place of the engine", () => {
  const { game } = board.scene;
  const endings = () => game.events.listenerCount("destroy");
  const before = endings();
  const sound = new (SoundManager as new (game: Engine.Game) => Engine.Sound.BaseSoundManager)(
    game,
  );
  // Without this check, the last one would also pass if the constructor registered no listener.
  expect(endings()).toBe(before + 1);
  // The returned function isn't called, so the count falls only because `off` gets the same method
  // and context that the engine registered.
  detachSound({ config: {}, events: game.events, sound });
  expect(endings()).toBe(before);
});

it("matches the engine's status of closed scenes and its drawing members", () => {
  expect((SceneStates as { SHUTDOWN: number }).SHUTDOWN).toBe(SCENE_SHUT_DOWN);
  // `internals.ts` reaches these members through casts, so the type checker wouldn't notice if one
  // disappeared.
  const members: [{ prototype: object }, string[]][] = [
    [RenderNodeManager, ["getNode", "setMaxParallelTextureUnits"]],
    [ProgramManager, ["getCurrentProgramSuite", "setUniform"]],
    [BatchHandlerShape, ["setupUniforms"]],
    [GLTextureUnits, ["bind"]],
  ];
  for (const [{ prototype }, names] of members) {
    for (const name of names) expect(prototype).toHaveProperty(name, expect.any(Function));
  }
});
