/*
 * Checks how tiles slide and merge, when a board still has a move, and how a new tile is found.
 * The helper `line` lays the same four numbers along a row or a column, so one table of cases
 * covers all directions.
 */
import { expect, it } from "vitest";
import type { Direction } from "@/runtime/grid/directions";
import { type Board, openDirections, slideBoard, spawnIndexOf } from "./board";

/** A board with these tiles in its first row or column, depending on the direction. */
function line(direction: Direction, tiles: number[]): Board {
  // Neighbours in a column are 4 cells apart, so three tiles for "up" fill the cells 0, 4 and 8.
  const step = direction === "left" || direction === "right" ? 1 : 4;
  const board = Array<number>(16).fill(0);
  for (const [place, value] of tiles.entries()) board[place * step] = value;
  return board;
}

// The columns are direction, tiles before, tiles after, points and merges. Four 2s give two 4s and
// 8 points, because a merged tile doesn't merge again in the same slide.
it.each<[Direction, number[], number[], number, number]>([
  ["left", [2, 0, 2, 4], [4, 4, 0, 0], 4, 1],
  ["right", [2, 0, 2, 4], [0, 0, 4, 4], 4, 1],
  ["left", [2, 2, 2, 2], [4, 4, 0, 0], 8, 2],
  ["left", [2, 2, 4, 8], [4, 4, 8, 0], 4, 1],
  ["right", [2, 2, 2, 0], [0, 0, 2, 4], 4, 1],
  ["up", [2, 2, 2, 0], [4, 2, 0, 0], 4, 1],
  ["down", [0, 4, 0, 4], [0, 0, 0, 8], 8, 1],
])("slides %s: %j becomes %j", (direction, before, after, gained, merges) => {
  const slid = slideBoard(line(direction, before), direction);
  expect(slid).toEqual({ board: line(direction, after), gained, merges, moved: true });
});

it("has no move on a full board without equal neighbours", () => {
  const full = [2, 4, 2, 4, 4, 2, 4, 2, 2, 4, 2, 4, 4, 2, 4, 2];
  expect(openDirections(full)).toEqual([]);
  // A 4 in the last cell equals both its left and its upper neighbour, which opens both axes.
  expect(openDirections(full.with(15, 4))).toEqual(["up", "right", "down", "left"]);
});

it("finds the new tile, unless something else has changed", () => {
  const shown = line("left", [4, 2]);
  expect(spawnIndexOf(shown, shown.with(9, 2))).toBe(9);
  expect(spawnIndexOf(shown, shown.with(9, 2).with(0, 8))).toBeNull();
  // Cell 0 already held a 4, so its change isn't a new tile.
  expect(spawnIndexOf(shown, shown.with(0, 8))).toBeNull();
  expect(spawnIndexOf(shown, shown)).toBeNull();
  expect(spawnIndexOf(shown, [])).toBeNull();
});
