import { DIRECTIONS, type Direction } from "@/runtime/grid/directions";

/** A player's tiles, row by row from the top left. 0 is an empty cell. */
export type Board = number[];

export interface TileMove {
  from: number;
  to: number;
  value: number;
}

export interface SlideResult {
  board: Board;
  /** The sum of all merged tiles. */
  gained: number;
  merges: number;
  /** False if the slide changes nothing. Then it isn't a legal move. */
  moved: boolean;
}

export const SIDE = 4;
export const CELLS = SIDE * SIDE;

export const emptyBoard = (): Board => Array<number>(CELLS).fill(0);

/** The cells of a line, starting at the edge towards which the tiles move. */
export function lineCells(direction: Direction, line: number): number[] {
  return Array.from({ length: SIDE }, (_, step) => {
    const place = direction === "right" || direction === "down" ? SIDE - 1 - step : step;
    const isRow = direction === "left" || direction === "right";
    return isRow ? line * SIDE + place : place * SIDE + line;
  });
}

const LINES = Object.fromEntries(
  DIRECTIONS.map((direction) => [
    direction,
    Array.from({ length: SIDE }, (_, line) => lineCells(direction, line)),
  ]),
) as Record<Direction, number[][]>;

/**
 * The movement of each tile. Equal neighbours merge, starting at the edge towards which they move,
 * and each tile merges only once.
 */
export function slideMoves(board: Board, direction: Direction): TileMove[] {
  const moves: TileMove[] = [];
  for (const cells of LINES[direction]) {
    const tiles = cells.filter((cell) => board[cell]);
    for (let next = 0, slot = 0; next < tiles.length; next++, slot++) {
      const to = cells[slot]!;
      const from = tiles[next]!;
      const value = board[from]!;
      moves.push({ from, to, value });
      const follower = tiles[next + 1];
      if (follower === undefined || board[follower] !== value) continue;
      moves.push({ from: follower, to, value });
      next += 1;
    }
  }
  return moves;
}

export function slideBoard(board: Board, direction: Direction): SlideResult {
  const next = emptyBoard();
  let gained = 0;
  let merges = 0;
  for (const { to, value } of slideMoves(board, direction)) {
    if (next[to]) {
      merges += 1;
      gained += next[to] + value;
    }
    next[to]! += value;
  }
  const moved = next.some((value, cell) => value !== (board[cell] ?? 0));
  return { board: next, gained, merges, moved };
}

/** The directions in which a slide changes the board. Empty if the board is finished. */
export function openDirections(board: Board): Direction[] {
  return DIRECTIONS.filter((direction) => slideBoard(board, direction).moved);
}

export function boardCanMove(board: Board): boolean {
  return DIRECTIONS.some((direction) => slideBoard(board, direction).moved);
}

export function emptyCells(board: Board): number[] {
  return Array.from({ length: CELLS }, (_, cell) => cell).filter((cell) => !board[cell]);
}

export const largestTile = (board: Board): number => Math.max(0, ...board);

export function isSameBoard(one: Board, other: Board): boolean {
  return one.length === other.length && one.every((value, cell) => value === other[cell]);
}

/** The cell with a new tile, or null if anything else has changed too. */
export function spawnIndexOf(shown: Board, next: Board): number | null {
  if (next.length !== CELLS) return null;
  const changed = next.flatMap((value, cell) => (value === (shown[cell] ?? 0) ? [] : [cell]));
  const [cell, ...others] = changed;
  return cell !== undefined && others.length === 0 && !shown[cell] ? cell : null;
}
