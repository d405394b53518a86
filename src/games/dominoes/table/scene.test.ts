// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { drawnGraphics, openTestScene } from "@/runtime/scene/testScene";
import rules, { type DominoesState } from "../rules";
import type { DominoTile } from "../tiles";
import { DominoesChainScene } from "./scene";

vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));
// Reports that no pictures were loaded, so the tests need no image files.
vi.mock("@/runtime/scene/pictures", () => ({ loadPictures: async () => false }));

/**
 * Fixed words make the deal the same on every run.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const dealt = rules.initialState([1, 2], {}, random);

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Shows these states one after the other, and returns all lines on the table. */
async function linesAfter(...states: DominoesState[]): Promise<string[]> {
  const { scene, play, close } = await openTestScene(new DominoesChainScene(() => {}));
  for (const state of states) {
    scene.applyState(state);
    // Enough for a whole move: 260 ms of landing and then 180 ms of fading in the mark make 440
    // ms.
    await play(500);
  }
  const lines = drawnGraphics(scene);
  close();
  return lines;
}

it("marks the last tile after a draw, but no older one after missed moves", async () => {
  const chain: DominoTile[] = [[3, 5]];
  const lastMove = { type: "place", player: 1, tile: [3, 5], end: "left" } as const;
  const placed: DominoesState = { ...dealt, chain, lastMove };
  const drawn: DominoesState = { ...placed, lastMove: { type: "draw", player: 2 } };
  const later: DominoesState = { ...drawn, chain: [...chain, [5, 6]] };
  // The draw leaves the chain unchanged, so the outline of 3-5 must stay.
  expect(await linesAfter(placed, drawn)).toEqual(await linesAfter(placed));
  // Here 5-6 appears without a placing move, so the old outline must go, as if the scene had
  // started with this state.
  expect(await linesAfter(placed, later)).toEqual(await linesAfter(later));
  // Shows that the outline affects the lines at all; otherwise the first comparison would prove
  // nothing.
  expect(await linesAfter(placed)).not.toEqual(await linesAfter(drawn));
});
