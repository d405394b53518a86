// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { drawnGraphics, openTestScene } from "@/runtime/scene/testScene";
import rules from "../rules";
import { type ArenaHints, RpsArenaScene } from "./scene";

vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));
/**
 * `vi.mock` factories are hoisted above ordinary constants, so the object they return must be
 * created in `vi.hoisted`.
 */
const files = vi.hoisted(() => ({ loadImage: vi.fn() }));
vi.mock("@/runtime/scene/canvasDrawing", () => files);

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
/**
 * Three successive states: nobody has thrown, player 1 has thrown rock, and player 2's paper has
 * won the round.
 */
const fresh = rules.initialState([1, 2], {}, random);
const chosen = rules.applyMove(fresh, 1, { type: "choose", choice: "rock" }, random);
const played = rules.applyMove(chosen, 2, { type: "choose", choice: "paper" }, random);
const HINTS: ArenaHints = { revealed: null, decisive: false, label: "", names: [] };
const REVEAL: ArenaHints = { ...HINTS, revealed: played.lastRound };

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function openArena() {
  return openTestScene(new RpsArenaScene({ versus: "", scoreMark: "" }));
}

it("marks the winner of a round only when the throws are revealed", async () => {
  files.loadImage.mockResolvedValue(null);
  const { scene, play, close } = await openArena();
  scene.applyState(chosen, false, HINTS);
  await play(100);
  scene.applyState(played, true, REVEAL);
  await play(100);
  // This is taken during the shake. Applying the same hints again must not draw the ring yet,
  // since it would give away the winner before the hands open.
  const before = drawnGraphics(scene);
  scene.applyHints(REVEAL);
  expect(drawnGraphics(scene)).toEqual(before);
  while (scene.busy) await play(100);
  expect(drawnGraphics(scene)).not.toEqual(before);
  close();
});

it("reveals a round although the pictures of the throws haven't loaded", async () => {
  // A promise that never settles keeps the pictures loading for the whole test, so the reveal
  // can't depend on them.
  files.loadImage.mockReturnValue(new Promise(() => {}));
  const { scene, play, close } = await openArena();
  scene.applyState(chosen, false, HINTS);
  await play(100);
  scene.applyState(played, true, REVEAL);
  expect(scene.busy).toBe(true);
  while (scene.busy) await play(100);
  expect(scene.shownState).toBe(played);
  close();
});
