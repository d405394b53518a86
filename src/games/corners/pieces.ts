/** Counted from the upper left. */
export type Cell = readonly [row: number, col: number];

/** The 21 pieces of every seat. A name is a letter for the shape and the number of squares. */
const PIECES = {
  F5: [
    [0, 1],
    [0, 2],
    [1, 0],
    [1, 1],
    [2, 1],
  ],
  I5: [
    [0, 0],
    [0, 1],
    [0, 2],
    [0, 3],
    [0, 4],
  ],
  L5: [
    [0, 0],
    [1, 0],
    [2, 0],
    [3, 0],
    [3, 1],
  ],
  N5: [
    [0, 0],
    [1, 0],
    [2, 0],
    [2, 1],
    [3, 1],
  ],
  P5: [
    [0, 0],
    [0, 1],
    [1, 0],
    [1, 1],
    [2, 0],
  ],
  T5: [
    [0, 0],
    [0, 1],
    [0, 2],
    [1, 1],
    [2, 1],
  ],
  U5: [
    [0, 0],
    [0, 2],
    [1, 0],
    [1, 1],
    [1, 2],
  ],
  V5: [
    [0, 0],
    [1, 0],
    [2, 0],
    [2, 1],
    [2, 2],
  ],
  W5: [
    [0, 0],
    [1, 0],
    [1, 1],
    [2, 1],
    [2, 2],
  ],
  X5: [
    [0, 1],
    [1, 0],
    [1, 1],
    [1, 2],
    [2, 1],
  ],
  Y5: [
    [0, 0],
    [1, 0],
    [1, 1],
    [2, 0],
    [3, 0],
  ],
  Z5: [
    [0, 0],
    [0, 1],
    [1, 1],
    [2, 1],
    [2, 2],
  ],
  I4: [
    [0, 0],
    [0, 1],
    [0, 2],
    [0, 3],
  ],
  L4: [
    [0, 0],
    [1, 0],
    [2, 0],
    [2, 1],
  ],
  O4: [
    [0, 0],
    [0, 1],
    [1, 0],
    [1, 1],
  ],
  T4: [
    [0, 0],
    [0, 1],
    [0, 2],
    [1, 1],
  ],
  Z4: [
    [0, 0],
    [0, 1],
    [1, 1],
    [1, 2],
  ],
  I3: [
    [0, 0],
    [0, 1],
    [0, 2],
  ],
  V3: [
    [0, 0],
    [1, 0],
    [1, 1],
  ],
  I2: [
    [0, 0],
    [0, 1],
  ],
  I1: [[0, 0]],
} as const satisfies Record<string, readonly Cell[]>;

export type Piece = keyof typeof PIECES;

/** The order of pieces in every hand. */
export const PIECE_ORDER = Object.keys(PIECES) as readonly Piece[];

export const PIECE_COUNT = PIECE_ORDER.length;

export function isPieceName(value: unknown): value is Piece {
  return typeof value === "string" && Object.hasOwn(PIECES, value);
}

export function pieceSize(piece: Piece): number {
  return PIECES[piece].length;
}

/** By row, then column. */
export function sortCells(cells: readonly Cell[]): Cell[] {
  return [...cells].sort((a, b) => a[0] - b[0] || a[1] - b[1]);
}

/** Moves the shape to row 0 and column 0, and sorts its cells. */
function normalizeCells(cells: readonly Cell[]): Cell[] {
  const top = Math.min(...cells.map(([row]) => row));
  const left = Math.min(...cells.map(([, col]) => col));
  return sortCells(cells.map(([row, col]) => [row - top, col - left]));
}

export const rotated = (cells: readonly Cell[]): Cell[] => cells.map(([row, col]) => [col, -row]);
export const mirrored = (cells: readonly Cell[]): Cell[] => cells.map(([row, col]) => [row, -col]);

/**
 * The distinct orientations of each piece: the base shape, its rotations, then the mirrored ones.
 */
const ORIENTATIONS = new Map<Piece, readonly (readonly Cell[])[]>(
  PIECE_ORDER.map((piece) => {
    const shapes = new Map<string, Cell[]>();
    for (const side of [PIECES[piece], mirrored(PIECES[piece])]) {
      let cells: readonly Cell[] = side;
      for (let turn = 0; turn < 4; turn++) {
        const shape = normalizeCells(cells);
        if (!shapes.has(shape.join(";"))) shapes.set(shape.join(";"), shape);
        cells = rotated(cells);
      }
    }
    return [piece, [...shapes.values()]];
  }),
);

export function orientationsOf(piece: Piece): readonly (readonly Cell[])[] {
  return ORIENTATIONS.get(piece)!;
}

/** Index into `orientationsOf(piece)`; −1 when the cells don't form the piece. */
export function orientationIndex(piece: Piece, cells: readonly Cell[]): number {
  if (cells.length !== pieceSize(piece)) return -1;
  const key = normalizeCells(cells).join(";");
  return orientationsOf(piece).findIndex((shape) => shape.join(";") === key);
}
