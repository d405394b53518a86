// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { openTestScene } from "@/runtime/scene/testScene";
import { legalSwaps } from "../board";
import rules from "../rules";
import { Match3Scene } from "./scene";

// Vitest hoists this call above the imports, so the scene module already loads with the substitute
// textures.
vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const FRAME_MS = 20;

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it("each gem falls to its position in the new state", async () => {
  const { scene, play, close } = await openTestScene(
    new Match3Scene({ onTap() {}, onSwap() {}, pointsText: String }),
  );
  let state = rules.initialState([1, 2], {}, random);
  scene.applyState(state);
  for (let move = 0; move < 24; move++) {
    const swaps = legalSwaps(state.board);
    // The remainder keeps the index inside the list and varies the choice: with four legal swaps,
    // move 5 takes index 1.
    const swap = swaps[move % swaps.length]!;
    state = rules.applyMove(state, state.turn!, swap, random);
    scene.applyState(state, true);
    const settled = state.lastMove!.steps.at(-1)!.board;
    let seen: number[] = [];
    while (scene.busy) {
      // Sampled before the clock moves, so after the loop `seen` holds the kinds from the last
      // pass that began busy. A cascade that left gems on wrong cells would show up here, although
      // `rest` then sets every cell from the state.
      seen = settled.map((_, cell) => scene.kindAt(cell));
      await play(FRAME_MS);
      await vi.advanceTimersByTimeAsync(FRAME_MS);
    }
    expect(seen).toEqual(state.board);
  }
  close();
});
