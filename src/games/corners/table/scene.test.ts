// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { cellCentre } from "@/runtime/grid/gridLayout";
import { openRandomStream } from "@/runtime/random";
import { openTestScene } from "@/runtime/scene/testScene";
import rules from "../rules";
import { gridOf } from "./layout";
import { CornersScene } from "./scene";

// The test engine has no canvas to paint textures on.
vi.mock("@/runtime/scene/canvasTexture", () => ({
  ensureCanvasTexture: (_scene: unknown, key: string) => key,
}));

it("the finger that places a piece previews nothing until it touches the board again", async () => {
  vi.useFakeTimers();
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const state = rules.initialState([1, 2], {}, random);
  const heard: string[] = [];
  const place = (cell: readonly number[]) => heard.push(`tap ${cell}`) === 1;
  const { scene, close } = await openTestScene(
    new CornersScene(place, (cell) => heard.push(`hover ${cell}`)),
  );
  scene.applyState(state);
  const { POINTER_DOWN, POINTER_MOVE } = GameEngine.Input.Events;
  const touch = (event: string, row: number, col: number) => {
    const finger = {
      isDown: true,
      wasTouch: true,
      ...cellCentre(gridOf(state.size), { row, col }),
    };
    scene.input.emit(event, finger as Engine.Input.Pointer);
  };
  touch(POINTER_DOWN, 4, 4);
  touch(POINTER_MOVE, 4, 5);
  touch(POINTER_DOWN, 6, 6);
  touch(POINTER_MOVE, 6, 7);
  expect(heard).toEqual(["tap 4,4", "tap 6,6", "hover 6,7"]);
  close();
  vi.useRealTimers();
});
