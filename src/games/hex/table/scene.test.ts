// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { type Engine, GameEngine } from "@/runtime/engine/engine";
import type { Spot } from "@/runtime/grid/spots";
import { openTestScene } from "@/runtime/scene/testScene";
import { position } from "../testPosition";
import { cellCentre } from "./layout";
import { HexScene } from "./scene";

// Vitest lifts this call above the imports, so the scene already loads with the test textures.
vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));

const AIMED = { row: 5, col: 5 };
const BELOW = { row: 6, col: 5 };
/** Board units per pixel on the smallest phone, where a cell is 21 pixels high. */
const UNITS_PER_PX = 2.5;

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

async function openBoard() {
  const heard: string[] = [];
  const note = (what: string) => (spot: Spot) => void heard.push(`${what} ${spot.row},${spot.col}`);
  const { scene, close } = await openTestScene(
    new HexScene({ onCellHover() {}, onCellAim: note("aim"), onCellTap: note("tap") }),
  );
  // Sends both events with the same id, because the scene ignores a release whose id differs from
  // the press.
  function press(pointer: Partial<Engine.Input.Pointer>): void {
    const { POINTER_DOWN, POINTER_UP } = GameEngine.Input.Events;
    for (const event of [POINTER_DOWN, POINTER_UP]) scene.input.emit(event, { id: 1, ...pointer });
  }
  return { heard, scene, press, close };
}

it.each([
  ["beside the aimed cell confirms it", 11, ["tap 5,5"]],
  ["on the next cell aims at that one", 13, ["aim 6,5"]],
])("a finger %s", async (_, pixelsBelow, expected) => {
  const { heard, scene, press, close } = await openBoard();
  scene.scale.displayScale.set(UNITS_PER_PX, UNITS_PER_PX);
  const hints = { interactive: true, seat: 0, hover: AIMED, aimed: true, placing: null } as const;
  scene.applyState(position("."), false, hints);
  const { x, y } = cellCentre(AIMED);
  expect(cellCentre(BELOW).y - y).toBeGreaterThan(13 * UNITS_PER_PX);
  press({ wasTouch: true, x, y: y + pixelsBelow * UNITS_PER_PX });
  expect(heard).toEqual(expected);
  close();
});

it("only the main mouse button places a stone", async () => {
  const { heard, scene, press, close } = await openBoard();
  scene.applyState(position("."));
  // The buttons run 2, 1, 0, so the right and middle ones press the aimed cell and the main one
  // the cell below. The single entry expected shows that the first two were dropped and left no
  // press behind that would block the third.
  for (const [button, cell] of [AIMED, AIMED, BELOW].entries()) {
    press({ button: 2 - button, ...cellCentre(cell) });
  }
  expect(heard).toEqual(["tap 6,5"]);
  close();
});
