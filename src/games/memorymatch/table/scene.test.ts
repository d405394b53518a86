// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { Engine } from "@/runtime/engine/engine";
import { openTestScene, type TestScene } from "@/runtime/scene/testScene";
import type { MemoryMatchState } from "../board";
import rules from "../rules";
import { deal, flip } from "../testPosition";
import { MemoryMatchScene } from "./scene";

// Vitest hoists this call above the imports, so the scene loads the test textures in place of the
// real module.
vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));

let board: TestScene<MemoryMatchScene>;

beforeEach(async () => {
  // Must come before the scene opens, so that timers started there are fake too.
  vi.useFakeTimers();
  board = await openTestScene(new MemoryMatchScene(() => {}));
  show(deal(), false);
});

afterEach(() => {
  board.close();
  vi.useRealTimers();
});

function show(state: MemoryMatchState, animate = true): void {
  // Shows the state as player 1 may see it. The last argument is the hint that lets the viewer
  // turn cards.
  board.scene.applyState(rules.forPlayer!(state, 1), animate, true);
}

/** The visible side of each card, once it is at least half open. */
function seen(): (string | null)[] {
  // The scene adds its card containers in index order, so a position in the result is a card's
  // index. The picture is each container's first child.
  const cards = board.scene.children.list.filter(({ type }) => type === "Container");
  return (cards as Engine.GameObjects.Container[]).map(({ scaleX, list }) => {
    const key = (list[0] as Engine.GameObjects.Image).texture.key;
    return scaleX > 0.5 ? key.replace("mem-", "") : null;
  });
}

it("shows every card before it closes, even if the players are fast", async () => {
  let state = deal();
  // The states follow each other without a pause, so the third flip asks 3 and 4 to close before
  // they have opened.
  for (const index of [3, 4, 5]) {
    state = flip(state, index);
    show(state);
  }
  const faces = new Set<string | null>();
  // Samples 800 ms in steps of 20, to catch faces that are visible only briefly.
  for (let frame = 0; frame < 40; frame++) {
    await board.play(20);
    for (const face of seen()) faces.add(face);
  }
  expect([...faces].sort()).toEqual(["back", "face-3", "face-4", "face-5", null]);
  // Finds the first card that doesn't show its back: 3 and 4 must have closed again.
  expect(
    seen()
      .map((face) => face === "back")
      .indexOf(false),
  ).toBe(5);
});

it("starts to turn a card while its flip is sent, and turns it back if that fails", async () => {
  board.scene.beginTurn(6);
  await board.play(300);
  // Without an answer the card waits on its edge, where no side counts as visible.
  expect(seen()[6]).toBeNull();
  board.scene.cancelTurn();
  await board.play(300);
  expect(seen()[6]).toBe("back");
  board.scene.beginTurn(6);
  show(flip(deal(), 6));
  await board.play(400);
  expect(seen()[6]).toBe("face-6");
});
