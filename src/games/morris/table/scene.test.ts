// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { drawnGraphics, openTestScene } from "@/runtime/scene/testScene";
import rules, { type MorrisState } from "../rules";
import { position } from "../testPosition";
import { MorrisScene } from "./scene";

// Vitest moves this call above the imports, so the scene already gets the test textures when it
// loads.
vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));

/**
 * Fixed words make the stream, and so the test, repeatable.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const FRAME_MS = 20;

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Shows these states one after the other, and returns all lines on the board. */
async function linesAfter(states: readonly MorrisState[], pauseMs: number): Promise<string[]> {
  const { scene, play, close } = await openTestScene(
    new MorrisScene({ onPointTap() {}, onPick: () => false, onDrop: () => false }),
  );
  // Moves the scene and the fake timers on together in steps of 20 ms, so that tweens and timeouts
  // stay in step.
  const pass = async (ms: number) => {
    for (let passed = 0; passed < ms; passed += FRAME_MS) {
      await play(FRAME_MS);
      await vi.advanceTimersByTimeAsync(FRAME_MS);
    }
  };
  for (const [index, state] of states.entries()) {
    // The first state is just set up; the later ones are animated as moves.
    scene.applyState(state, index > 0);
    await pass(pauseMs);
  }
  // A highlight takes about 220 + 200 + 500 + 600 = 1520 ms, so it is over by then.
  await pass(3000);
  const lines = drawnGraphics(scene);
  close();
  return lines;
}

it("a mill that opens while a new one is highlighted isn't marked any more", async () => {
  const states = [position([0, 2, 4, 6], [12, 21, 22, 23])];
  const moves: GameMove[] = [
    { type: "move", from: 4, to: 1 },
    { type: "remove", point: 12 },
    { type: "move", from: 23, to: 14 },
  ];
  for (const move of moves) {
    const state = states.at(-1)!;
    states.push(rules.applyMove(state, state.turn!, move, random));
  }
  // The last move comes 1400 ms after the mill closed, while its highlight still runs. Showing the
  // final state alone gives the expected lines.
  expect(await linesAfter(states, 700)).toEqual(await linesAfter(states.slice(-1), 700));
});
