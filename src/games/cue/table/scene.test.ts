// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { Engine } from "@/runtime/engine/engine";
import { openTestScene } from "@/runtime/scene/testScene";
import { POOL_LOOK } from "../../pool/table/look";
import type { BallPosition } from "../tablePhysics";
import type { CueState } from "./cueState";
import { CueTableScene } from "./scene";
import { toBoardPx } from "./units";
import { WATCH_VIEW } from "./view";

// The test engine can't paint textures.
vi.mock("@/runtime/scene/canvasTexture", () => ({
  ensureCanvasTexture({ textures }: Engine.Scene, key: string) {
    textures.create(key, document.createElement("canvas"), 1, 1)!.add("__BASE", 0, 0, 0, 1, 1);
    return key;
  },
}));
// The tests compare only the frame and the place of each ball, so the faces can stay blank.
vi.mock("./ballFace", () => ({ paintBallFace() {}, paintBallLight() {} }));

// The scene reads `performance.now`, so each test decides itself how much time passes.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const LYING: BallPosition[] = [
  [0, 18000, 50000],
  [1, 9000, 20000],
  [2, 27000, 20000],
];
/**
 * Every ball lies elsewhere than in `LYING`, so a position tells which layout it came from.
 */
const RACKED: BallPosition[] = [
  [0, 18000, 60000],
  [1, 18000, 10000],
  [2, 18000, 12000],
];

/** A shot in which only the cue ball rolls. `balls` is the layout after it. */
function shotTo(balls: BallPosition[], moveSeq: number): CueState {
  // Each entry is a tick, x and y. The way starts where the cue ball lies in `LYING`.
  const way: [number, number, number][] = [
    [0, 18000, 50000],
    [90, 18000, 30000],
  ];
  // `seq` has to equal `moveSeq`, or the scene wouldn't take this as the shot that led to the
  // state.
  const lastShot = { seq: moveSeq, ticks: 90, pots: [], paths: [[0, way]] };
  return { moveSeq, balls, lastShot } as unknown as CueState;
}

const at = (balls: BallPosition[]) => balls.map(([id, x, y]) => [id, toBoardPx(x), toBoardPx(y)]);

async function open() {
  const callbacks = { ready() {}, inputBlocked: () => false };
  const { scene, close } = await openTestScene(new CueTableScene(POOL_LOOK, callbacks as never));
  const images = scene.children.list as Engine.GameObjects.Image[];
  // The name of a frame is the ball's number. The texture key leaves out the images of the cloth
  // and the cue.
  const shown = () =>
    images
      .filter(({ texture, visible }) => visible && texture?.key === `${POOL_LOOK.key}-balls`)
      .map(({ frame, x, y }) => [Number(frame.name), x, y]);
  return { scene, close, shown };
}

// The old layout counts only if its `moveSeq` is exactly one lower. The shot is number 4, so a
// state 3 seen before it qualifies, but state 1 doesn't.
it.each<[string, CueState[], BallPosition[]]>([
  ["where they lay, though they are racked anew after it", [shotTo(LYING, 3)], LYING],
  ["where they lie after it, where nothing was seen before", [], RACKED],
  ["where they lie after it, where others came before unseen", [shotTo(LYING, 1)], RACKED],
])("shows the balls that a shot doesn't move %s", async (_, seen, expected) => {
  const { scene, close, shown } = await open();
  for (const state of seen) scene.applyState(state);
  scene.applyState(shotTo(RACKED, 4), true);
  // The cue ball is at the start of its path in all three cases, not at its place in `RACKED`.
  expect(shown()).toEqual(at([LYING[0]!, ...expected.slice(1)]));
  close();
});

it("shows the cue ball at its new place while the placement is being sent", async () => {
  const { scene, close, shown } = await open();
  const inHand = { ...WATCH_VIEW, mode: "place", cue: [12000, 40000] } as const;
  scene.applyState(shotTo(LYING, 3), false, inHand);
  scene.release(50);
  // By now the mode no longer gives the cue ball's place. The waiting stroke does, until its
  // contact is known; without it the ball would jump back to its place in the layout.
  scene.applyHints({ ...inHand, mode: "watch" });
  expect(shown()).toEqual(at([[0, ...inHand.cue], ...LYING.slice(1)]));
  close();
});

it("a warm-up of the simulation changes nothing", async () => {
  const { scene, close, shown } = await open();
  const aimed = { ...WATCH_VIEW, mode: "aim", cue: [18000, 50000] } as const;
  scene.applyState(shotTo(LYING, 3), false, aimed);
  // Spying begins after the first state, so only sounds of the warm-up count.
  const playSfx = vi.spyOn(scene, "playSfx");
  scene.warmUp(aimed);
  expect(shown()).toEqual(at(LYING));
  expect(scene.isStill()).toBe(true);
  expect(playSfx).not.toHaveBeenCalled();
  close();
});

it("shows a position without a shot at once, and hides the last cue", async () => {
  const { scene, close, shown } = await open();
  scene.applyState(shotTo(LYING, 3));
  scene.applyState(shotTo(LYING, 4), true);
  // Number 6 comes without animation while shot 4 is still running. It must end the playback and
  // also drop the cue stroke, or `isStill` would stay false.
  scene.applyState(shotTo(RACKED, 6));
  await vi.advanceTimersByTimeAsync(0);
  expect(shown()).toEqual(at(RACKED));
  expect(scene.isStill()).toBe(true);
  close();
});

it("doesn't play the sounds of a hidden period all at once", async () => {
  const { scene, close } = await open();
  const state = shotTo(LYING, 4);
  // At strength 60 each of these would play "sfx-clack" if its moment were shown.
  const contacts = [10, 30, 60].map((tick): [number, number] => [64 * tick, 60]);
  scene.applyState(shotTo(LYING, 3));
  const playSfx = vi.spyOn(scene, "playSfx");
  scene.applyState({ ...state, lastShot: { ...state.lastShot!, contacts } }, true);
  // The first update after a shot arrives only clears `hasShotCome`. The next one comes a minute
  // later, far beyond the end of the playback, so strike and end fall into the same frame.
  scene.update();
  vi.advanceTimersByTime(60_000);
  scene.update();
  expect(playSfx.mock.calls.map(([key]) => key)).toEqual(["sfx-strike"]);
  // Lets the promise of the finished shot resolve, on which `busy` depends.
  await vi.advanceTimersByTimeAsync(0);
  expect(scene.busy).toBe(false);
  close();
});
