import { vi } from "vitest";
import { type Engine, GameEngine } from "@/runtime/engine/engine";

const FRAME_MS = 20;
const HEADLESS = 3;

export interface TestScene<Scene extends Engine.Scene> {
  scene: Scene;
  /** Draws the frames of this many milliseconds. */
  play(ms: number): Promise<void>;
  close(): void;
}

/** For tests with fake timers: a scene in a headless engine, which advances only in `play`. */
export async function openTestScene<Scene extends Engine.Scene>(
  scene: Scene,
): Promise<TestScene<Scene>> {
  const config = { type: HEADLESS, banner: false, audio: { noAudio: true }, scene };
  const game = new GameEngine.Game(config);
  await vi.waitUntil(() => scene.sys?.isActive());
  game.loop.stop();
  return {
    scene,
    async play(ms) {
      for (let passed = 0; passed < ms; passed += FRAME_MS) {
        game.loop.step(game.loop.lastTime + FRAME_MS);
        await vi.advanceTimersByTimeAsync(0);
      }
    },
    close() {
      game.destroy(true);
      game.loop.step(game.loop.lastTime + FRAME_MS);
    },
  };
}

/** Everything that the scene's graphics draw, to compare two moments. */
export function drawnGraphics({ children }: Engine.Scene): string[] {
  const graphics = children.list as Engine.GameObjects.Graphics[];
  return graphics.map(({ commandBuffer = [] }) => commandBuffer.join());
}
