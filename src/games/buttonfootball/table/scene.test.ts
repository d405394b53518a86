// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { openTestScene } from "@/runtime/scene/testScene";
import rules, { type ButtonFootballState } from "../rules";
import { ButtonFootballScene, type PitchHints } from "./scene";

vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));
// Keeps the real module except for `paintStampSheet`, which only hands back its input, so the
// drawings are never painted.
vi.mock("@/runtime/scene/stamps", async (original) => ({
  ...(await original<object>()),
  paintStampSheet: (_scene: unknown, texture: string, drawings: object) => ({ texture, drawings }),
}));

/**
 * Fixed words make the stream the same in each run, so the flicks and their durations can be
 * compared.
 */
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

/** The player on turn moves their keeper a little, without touching anything. */
function nudge(state: ButtonFootballState): ButtonFootballState {
  const aim = state.turn === 1 ? 0 : 4096;
  return rules.applyMove(state, state.turn!, { type: "flick", piece: 0, aim, power: 10 }, random);
}

async function openPitch() {
  // The tests call `release` directly and never pull, so the other callbacks aren't needed.
  const callbacks = { ready() {}, inputBlocked: () => false };
  const opened = await openTestScene(new ButtonFootballScene(callbacks as never));
  const { scene, play } = opened;
  async function playWhile(isGoingOn: () => boolean): Promise<number> {
    let frames = 0;
    // Moves the scene and the fake timers on by the same step, so neither runs ahead of the other.
    // The number of steps serves as the duration.
    for (; isGoingOn(); frames += 1) {
      await play(FRAME_MS);
      await vi.advanceTimersByTimeAsync(FRAME_MS);
    }
    return frames;
  }
  return { ...opened, playWhile, playToEnd: () => playWhile(() => scene.busy) };
}

it("animates each flick, except those that others followed while the board was busy", async () => {
  const { scene, playToEnd, close } = await openPitch();
  const states = [rules.initialState([1, 2], {}, random)];
  for (let flick = 1; flick <= 4; flick += 1) states.push(nudge(states.at(-1)!));
  scene.applyState(states[0]!, false, HINTS);
  scene.applyState(states[1]!, true, HINTS);
  const alone = await playToEnd();
  expect(alone).toBeGreaterThan(5);

  // These three arrive without a wait between them. One animation after another would take about
  // three times `alone`, so the limit of 1.5 leaves room for only one.
  for (const state of states.slice(2)) scene.applyState(state, true, HINTS);
  expect(await playToEnd()).toBeLessThan(1.5 * alone);
  expect(scene.shownState).toBe(states[4]);
  close();
});

it("animates a released disc before the server responds, and only once", async () => {
  const { scene, playWhile, playToEnd, close } = await openPitch();
  const before = rules.initialState([1, 2], {}, random);
  const after = nudge(before);
  const { seat, piece, aim, power } = after.lastFlick!;
  // Turns the seat and piece back into the index on the board. The plan must equal the last flick
  // of `after`, or `renderState` would replay it from the start.
  const release = () => scene.release({ body: 5 * seat + piece, aim, power });
  scene.applyState(before, false, HINTS);
  release();
  // `isStill` turns true once the motion has been shown, although the playback stays open until
  // the answer.
  expect(await playWhile(() => !scene.isStill())).toBeGreaterThan(5);
  scene.applyState(after, true, HINTS);
  expect(await playToEnd()).toBeLessThan(3);

  // The second round gets no answer. `clearPending` must end the playback in the middle of its
  // motion.
  scene.applyState(before, false, HINTS);
  release();
  expect(scene.isStill()).toBe(false);
  scene.clearPending();
  expect(scene.isStill()).toBe(true);
  close();
});

it("shows the score of a goal while the next flick is being sent", async () => {
  const { scene, close } = await openPitch();
  const written = () =>
    scene.children.list.flatMap((item) => ("text" in item && item.text ? [item.text] : []));
  // The two scores differ, so the text reveals which was used. `release` takes `scores`, because
  // the goal belongs to an earlier flick.
  const afterGoal = { ...HINTS, scores: ["1", "0"], scoresBefore: ["0", "0"] };
  scene.applyState(rules.initialState([1, 2], {}, random), false, afterGoal);
  scene.release({ body: 0, aim: 4096, power: 10 });
  expect(written()).toEqual(["1", "0"]);
  close();
});
