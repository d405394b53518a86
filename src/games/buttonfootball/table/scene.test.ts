// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { openTestScene } from "@/runtime/scene/testScene";
import rules, { type ButtonFootballState } from "../rules";
import { ButtonFootballScene, type PitchHints } from "./scene";

// An engine that draws nothing paints no textures.
vi.mock("@/runtime/scene/canvasTexture", () => ({
  ensureCanvasTexture: (_scene: unknown, key: string) => key,
}));
vi.mock("@/runtime/scene/stamps", async (original) => ({
  ...(await original<object>()),
  paintStampSheet: (_scene: unknown, texture: string, drawings: object) => ({ texture, drawings }),
}));

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const FRAME_MS = 20;
const HINTS: PitchHints = {
  isTurned: false,
  mover: 0,
  scores: ["0", "0"],
  scoresBefore: ["0", "0"],
  goalText: () => "Goal",
  flickable: [],
  selected: null,
  preview: null,
};

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** The keepers go a little forward in turn: nothing is touched. */
function nudge(state: ButtonFootballState): ButtonFootballState {
  const aim = state.turn === 1 ? 0 : 4096;
  return rules.applyMove(state, state.turn!, { type: "flick", piece: 0, aim, power: 10 }, random);
}

it("shows each flick, but not one that others came before while the board was busy", async () => {
  const wishes = { ready() {}, inputBlocked: () => false };
  const { scene, play, close } = await openTestScene(new ButtonFootballScene(wishes as never));
  async function playToEnd(): Promise<number> {
    let frames = 0;
    for (; scene.busy; frames += 1) {
      await play(FRAME_MS);
      await vi.advanceTimersByTimeAsync(FRAME_MS);
    }
    return frames;
  }
  const states = [rules.initialState([1, 2], {}, random)];
  for (let flick = 1; flick <= 4; flick += 1) states.push(nudge(states.at(-1)!));
  scene.applyState(states[0]!, false, HINTS);
  scene.applyState(states[1]!, true, HINTS);
  const alone = await playToEnd();
  expect(alone).toBeGreaterThan(5);

  for (const state of states.slice(2)) scene.applyState(state, true, HINTS);
  expect(await playToEnd()).toBeLessThan(1.5 * alone);
  expect(scene.shownState).toBe(states[4]);
  close();
});
