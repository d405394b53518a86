// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { Engine } from "@/runtime/engine/engine";
import { openRandomStream } from "@/runtime/random";
import { openTestScene } from "@/runtime/scene/testScene";
import rules from "../rules";
import { pawnSpot } from "./layout";
import { SnakesLaddersScene } from "./scene";

// Vitest hoists this call above the imports, so the scene already gets the test textures when it
// loads.
vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));

/**
 * Fixed words make the rolls the same in every run.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it("after missed rolls, every pawn stands on its square", async () => {
  const { scene, play, close } = await openTestScene(
    new SnakesLaddersScene({ square: String, start: "" }),
  );
  let state = rules.initialState([1, 2], {}, random);
  const roll = () => {
    state = rules.applyMove(state, state.turn!, { type: "roll" }, random);
  };
  scene.applyState(state);
  for (let round = 0; round < 6; round++) {
    roll();
    scene.applyState(state, true);
    // Three more moves are applied without animation while the ride of the previous state may
    // still be under way. That ride must give way and not bring its pawn to an outdated goal.
    for (let missed = 0; missed < 3; missed++) roll();
    scene.applyState(state);
    await play(4000);
  }
  const pawns = state.players.map((_, seat) => {
    const isPawn = ({ texture }: Engine.GameObjects.Image) => texture?.key === `snl-pawn-${seat}`;
    const { x, y } = (scene.children.list as Engine.GameObjects.Image[]).find(isPawn)!;
    return { x, y };
  });
  const [one, other] = state.players.map((player) => state.positions[player]!);
  // A spot depends on how many pawns share the square, so the expected value needs that count too.
  const together = one === other ? 2 : 1;
  expect(pawns).toEqual([pawnSpot(one!, 0, together), pawnSpot(other!, 1, together)]);
  close();
});
