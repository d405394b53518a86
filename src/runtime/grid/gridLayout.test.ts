/*
 * Checks on one small grid how a tap finds its cell, first by position alone and then with a
 * preference for playable cells that falls back on the position.
 */
import { expect, it } from "vitest";
import { cellAtPoint, cellCentre, cellMeant, type GridLayout } from "./gridLayout";
import { cellKey, type Spot } from "./spots";

/** Cells are 10 wide with gaps of 4. Taps up to 5 outside the grid count too. */
const GRID: GridLayout = { rows: 2, cols: 3, x: 20, y: 40, cell: 10, gap: 4, reach: 5 };

// The pitch is 10 + 4 = 14, so x 31.9 gives floor(13.9 / 14) = 0 and x 32 gives 1. The far edge is
// exclusive: y 69 is already outside.
it.each([
  ["a cell", 49, 55, "1,2"],
  ["a gap's left half", 31.9, 45, "0,0"],
  ["a gap's right half", 32, 45, "0,1"],
  ["just beside the board", 15, 68.9, "1,0"],
  ["too far left", 14.9, 45, null],
  ["too far down", 25, 69, null],
])("maps a tap on %s to the nearest cell within reach", (_, x, y, expected) => {
  const spot = cellAtPoint(GRID, { x, y });
  expect(spot && `${spot.row},${spot.col}`).toBe(expected);
  if (spot) expect(cellAtPoint(GRID, cellCentre(GRID, spot))).toEqual(spot);
});

// The tap is hypot(7, 7) = 9.9 from all four centres, within the limit of 0.75 * 14 = 10.5.
it.each([
  ["the only playable cell nearby", ["0,0"], "0,0"],
  ["the cell below the finger, where two are as near", ["0,0", "0,1"], "1,1"],
  ["the cell below the finger, where none is near", ["0,2"], "1,1"],
])("maps a tap between four cells to %s", (_, playable, expected) => {
  const isPlayable = (spot: Spot) => playable.includes(cellKey(spot));
  expect(cellKey(cellMeant(GRID, { x: 32, y: 52 }, isPlayable)!)).toBe(expected);
});
