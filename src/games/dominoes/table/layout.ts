import type { DominoTile } from "../tiles";

/** All lengths are in board units. */
export const TABLE = { width: 720, height: 560 };

interface Point {
  x: number;
  y: number;
}

export interface LaidTile extends Point {
  tile: DominoTile;
  /** Doubles are placed across the line. */
  vertical: boolean;
  /** In rows that run from right to left, the two halves are swapped. */
  reversed: boolean;
}

export interface ChainLayout {
  /** Short side of a tile. */
  unit: number;
  rows: number;
  tiles: LaidTile[];
  /** Where the next tile at the left and right end would go; null for an empty chain. */
  head: Point | null;
  tail: Point | null;
}

const LARGEST_UNIT = 46;
const SMALLEST_UNIT = 16;
const UNIT_STEP = 2;
const ROW_PITCH = 2.5;
/** Minimum distance of the ends from the edge of the table, in `unit`s. */
const END_INSET = 0.6;

/** Arranges the chain in rows of alternating direction, with the largest tiles that fit. */
export function layoutChain(chain: readonly DominoTile[]): ChainLayout {
  const { width, height } = TABLE;
  let unit = LARGEST_UNIT;
  if (chain.length === 0) return { unit, rows: 0, tiles: [], head: null, tail: null };
  let snake = snakeChain(chain, unit);
  while (snake.rows * ROW_PITCH * unit > height && unit > SMALLEST_UNIT) {
    unit -= UNIT_STEP;
    snake = snakeChain(chain, unit);
  }
  const down = (height - snake.rows * ROW_PITCH * unit) / 2;
  const right = snake.rows === 1 ? ((snake.unitsPerRow - snake.lastRowUnits) * unit) / 2 : 0;
  const inset = END_INSET * unit;
  const end = ({ x, y }: Point) => ({
    x: Math.min(Math.max(x + right, inset), width - inset),
    y: y + down,
  });
  return {
    unit,
    rows: snake.rows,
    tiles: snake.tiles.map((tile) => ({ ...tile, x: tile.x + right, y: tile.y + down })),
    head: end(snake.head),
    tail: end(snake.tail),
  };
}

function snakeChain(chain: readonly DominoTile[], unit: number) {
  const unitsPerRow = Math.max(4, Math.floor(TABLE.width / unit) - 2);
  const margin = (TABLE.width - unitsPerRow * unit) / 2;
  const place = (row: number, at: number): Point => ({
    x: row % 2 === 0 ? margin + at * unit : TABLE.width - margin - at * unit,
    y: (row + 0.5) * ROW_PITCH * unit,
  });
  let row = 0;
  let used = 0;
  const tiles = chain.map((tile) => {
    const vertical = tile[0] === tile[1];
    const length = vertical ? 1 : 2;
    if (used > 0 && used + length > unitsPerRow) {
      row += 1;
      used = 0;
    }
    const point = place(row, used + length / 2);
    used += length;
    return { tile, vertical, reversed: row % 2 === 1, ...point };
  });
  return {
    tiles,
    unitsPerRow,
    rows: row + 1,
    lastRowUnits: used,
    head: place(0, -1),
    tail: place(row, used + 1),
  };
}
