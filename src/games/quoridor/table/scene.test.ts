// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { Engine } from "@/runtime/engine/engine";
import { openRandomStream } from "@/runtime/random";
import { openTestScene } from "@/runtime/scene/testScene";
import rules from "../rules";
import { centreOf } from "./layout";
import { QuoridorScene } from "./scene";

vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));

/**
 * Fixed seed words make each run start from the same random stream.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

async function openBoard() {
  const opened = await openTestScene(new QuoridorScene({ onCell() {}, onWall() {} }));
  const { scene, play } = opened;
  const start = rules.initialState([1, 2], {}, random);
  // The first state, with moveSeq 0, is applied without animation; later ones ask for it.
  const show = (moveSeq: number, ...pawns: number[]) =>
    scene.applyState({ ...start, moveSeq, pawns }, moveSeq > 0);
  show(0, 76, 4);
  await play(20);
  const images = scene.children.list as Engine.GameObjects.Image[];
  const pawns = [0, 1].map(
    (seat) => images.find(({ texture }) => texture?.key === `quoridor-pawn-${seat}`)!,
  );
  return { ...opened, show, pawns };
}

it("a moving pawn hops", async () => {
  const { scene, play, close, show, pawns } = await openBoard();
  const [pawn] = pawns;
  // The hop changes the image's origin and not its y, so the visible height needs both.
  const top = () => pawn!.y - pawn!.displayOriginY;
  const before = top();
  let highest = before;
  // The pawn steps to the next cell in its row, so y stays the same and any change in height comes
  // from the hop.
  show(1, 77, 4);
  while (scene.busy) {
    await play(20);
    highest = Math.min(highest, top());
  }
  // Zero digits allow a difference below 0.5, as the height is sampled every 20 ms and may miss
  // the exact peak.
  expect(before - highest).toBeCloseTo(10, 0);
  expect(top()).toBe(before);
  close();
});

it("places the pawns without an animation after a skipped state", async () => {
  const { scene, play, close, show, pawns } = await openBoard();
  // The states follow without time in between, so newer ones arrive before the first animation can
  // finish.
  show(1, 67, 4);
  show(2, 67, 13);
  show(3, 58, 13);
  await play(300);
  expect(scene.busy).toBe(false);
  expect(pawns.map(({ x, y }) => ({ x, y }))).toEqual([58, 13].map(centreOf));
  close();
});
