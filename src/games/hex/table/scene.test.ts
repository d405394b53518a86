// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { type Engine, GameEngine } from "@/runtime/engine/engine";
import type { Spot } from "@/runtime/grid/spots";
import { openTestScene } from "@/runtime/scene/testScene";
import { position } from "../testPosition";
import { cellCentre } from "./layout";
import { HexScene } from "./scene";

// The test engine has no canvas to paint textures on.
vi.mock("@/runtime/scene/canvasTexture", () => ({
  ensureCanvasTexture: (_scene: unknown, key: string) => key,
}));

const AIMED = { row: 5, col: 5 };
const BELOW = { row: 6, col: 5 };
/** Board units per pixel on the smallest phone, where a cell is 21 pixels high. */
const UNITS_PER_PX = 2.5;

it.each([
  ["beside the aimed cell confirms it", 11, ["tap 5,5"]],
  ["on the next cell aims at that one", 13, ["aim 6,5"]],
])("a finger %s", async (_, pixelsBelow, expected) => {
  vi.useFakeTimers();
  const heard: string[] = [];
  const note = (what: string) => (spot: Spot) => void heard.push(`${what} ${spot.row},${spot.col}`);
  const { scene, close } = await openTestScene(
    new HexScene({ onCellHover() {}, onCellAim: note("aim"), onCellTap: note("tap") }),
  );
  scene.scale.displayScale.set(UNITS_PER_PX, UNITS_PER_PX);
  const hints = { interactive: true, seat: 0, hover: AIMED, aimed: true, placing: null } as const;
  scene.applyState(position("."), false, hints);
  const { x, y } = cellCentre(AIMED);
  const finger = { id: 1, wasTouch: true, x, y: y + pixelsBelow * UNITS_PER_PX };
  expect(cellCentre(BELOW).y - y).toBeGreaterThan(13 * UNITS_PER_PX);
  const { POINTER_DOWN, POINTER_UP } = GameEngine.Input.Events;
  for (const event of [POINTER_DOWN, POINTER_UP]) {
    scene.input.emit(event, finger as Engine.Input.Pointer);
  }
  expect(heard).toEqual(expected);
  close();
  vi.useRealTimers();
});
