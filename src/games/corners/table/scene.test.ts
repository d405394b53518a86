// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { GameEngine } from "@/runtime/engine/engine";
import { cellCentre } from "@/runtime/grid/gridLayout";
import { openRandomStream } from "@/runtime/random";
import { openTestScene } from "@/runtime/scene/testScene";
import rules from "../rules";
import { gridOf } from "./layout";
import { CornersScene } from "./scene";

vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));

const { POINTER_DOWN, POINTER_MOVE } = GameEngine.Input.Events;

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** The first tap places a piece. */
async function openBoard() {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const state = rules.initialState([1, 2], {}, random);
  const heard: string[] = [];
  const place = (cell: readonly number[]) => heard.push(`tap ${cell}`) === 1;
  const { scene, close } = await openTestScene(
    new CornersScene(place, (cell) => heard.push(`hover ${cell}`)),
  );
  scene.applyState(state);
  function point(event: string, row: number, col: number, pointer: object): void {
    scene.input.emit(event, { ...cellCentre(gridOf(state.size), { row, col }), ...pointer });
  }
  return { heard, point, close };
}

it("the finger that places a piece previews nothing until it touches the board again", async () => {
  const { heard, point, close } = await openBoard();
  const finger = { isDown: true, wasTouch: true };
  point(POINTER_DOWN, 4, 4, finger);
  point(POINTER_MOVE, 4, 5, finger);
  point(POINTER_DOWN, 6, 6, finger);
  point(POINTER_MOVE, 6, 7, finger);
  expect(heard).toEqual(["tap 4,4", "tap 6,6", "hover 6,7"]);
  close();
});

it("a finger can slide back to the square that it previewed before its last press", async () => {
  const { heard, point, close } = await openBoard();
  const finger = { isDown: true, wasTouch: true };
  for (const col of [4, 6, 8]) {
    point(POINTER_DOWN, 4, col, finger);
    point(POINTER_MOVE, 5, 5, finger);
  }
  expect(heard).toEqual(["tap 4,4", "tap 4,6", "hover 5,5", "tap 4,8", "hover 5,5"]);
  close();
});

it("only the main mouse button places a piece", async () => {
  const { heard, point, close } = await openBoard();
  for (const button of [2, 1, 0]) point(POINTER_DOWN, 4, button, { button });
  expect(heard).toEqual(["tap 4,0"]);
  close();
});
