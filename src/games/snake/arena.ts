/*
 * Describes the board of 20 by 24 cells: where its walls are, where a step leads and which
 * direction joins two neighbours. Finding the next cell and judging it are separate: nextCell
 * wraps around or leaves the grid without looking at obstacles, and isBlocked then tests the
 * result.
 */
import { oneOf } from "@/core/checks";
import { DIRECTIONS, type Direction, STEPS } from "@/runtime/grid/directions";

export const COLS = 20;
export const ROWS = 24;

export interface Cell {
  x: number;
  y: number;
}

export type Arena = "classic" | "loop" | "pillars" | "corridors";

/** In menu order. */
export const ARENAS: readonly Arena[] = ["classic", "loop", "pillars", "corridors"];

/**
 * Counts row by row, and is unique only on the grid: x 20, y 0 gives 20, just like x 0, y 1.
 */
export const cellIndex = ({ x, y }: Cell) => y * COLS + x;

export const sameCell = (one: Cell, other: Cell) => one.x === other.x && one.y === other.y;

export const isArena = oneOf(...ARENAS);

/** In these arenas, a snake that leaves at one edge enters at the opposite edge. */
export const isWrapping = (arena: Arena) => arena === "loop" || arena === "corridors";

function block(left: number, top: number, width: number, height: number): Cell[] {
  return Array.from({ length: width * height }, (_, index) => ({
    x: left + (index % width),
    y: top + Math.floor(index / width),
  }));
}

/** Without the outer edges. */
export const WALLS: Readonly<Record<Arena, readonly Cell[]>> = {
  classic: [],
  loop: [],
  pillars: [block(4, 4, 2, 2), block(14, 4, 2, 2), block(4, 18, 2, 2), block(14, 18, 2, 2)].flat(),
  corridors: [...block(3, 7, 14, 1), ...block(3, 16, 14, 1)],
};

/**
 * Built once from the wall lists, so that a wall test needs no search through them.
 */
const wallIndexes = Object.fromEntries(
  ARENAS.map((arena) => [arena, new Set(WALLS[arena].map(cellIndex))]),
) as Record<Arena, Set<number>>;

export const isWall = (arena: Arena, cell: Cell) => wallIndexes[arena].has(cellIndex(cell));

/** Also the greatest possible length of the snake. */
export const openCells = (arena: Arena) => COLS * ROWS - WALLS[arena].length;

export const isOnGrid = ({ x, y }: Cell) => x >= 0 && x < COLS && y >= 0 && y < ROWS;

export function isBlocked(arena: Arena, cell: Cell): boolean {
  return !isOnGrid(cell) || isWall(arena, cell);
}

/** Off the grid if the arena has solid edges. */
export function nextCell({ x, y }: Cell, direction: Direction, arena: Arena): Cell {
  const step = STEPS[direction];
  const next = { x: x + step.x, y: y + step.y };
  if (!isWrapping(arena)) return next;
  // Adding the size first keeps the remainder from being negative: from x 0 to the left, (-1 + 20)
  // % 20 is 19, but -1 % 20 would be -1.
  return { x: (next.x + COLS) % COLS, y: (next.y + ROWS) % ROWS };
}

/** Null if the cells aren't neighbours. */
export function directionTo(from: Cell, to: Cell, arena: Arena): Direction | null {
  return DIRECTIONS.find((direction) => sameCell(nextCell(from, direction, arena), to)) ?? null;
}

export function isAdjacent(cell: Cell, previous: Cell, arena: Arena): boolean {
  return directionTo(cell, previous, arena) !== null;
}

export function isOpposite(one: Direction, other: Direction): boolean {
  // Depends on the order of DIRECTIONS: opposite directions must stand two places apart.
  return Math.abs(DIRECTIONS.indexOf(one) - DIRECTIONS.indexOf(other)) === 2;
}
