import {
  type Cell,
  orientationsOf,
  PIECE_COUNT,
  PIECE_ORDER,
  type Piece,
  pieceSize,
} from "./pieces";

/** The seat that covers each square, or null. */
export type Board = readonly (readonly (number | null)[])[];

/** What the legality of a placement depends on. */
export interface Placing {
  board: Board;
  seat: number;
  start: Cell;
  /** The seat hasn't placed a piece yet: the first one must cover `start`. */
  first: boolean;
}

export type Placement = {
  piece: Piece;
  /** Sorted by row, then column. */
  cells: Cell[];
};

/** Why a placement is illegal. */
export type Fault =
  "out_of_bounds" | "cell_occupied" | "must_cover_start" | "touches_own_edge" | "no_corner_contact";

export const EDGE_STEPS: readonly Cell[] = [
  [-1, 0],
  [1, 0],
  [0, -1],
  [0, 1],
];
export const CORNER_STEPS: readonly Cell[] = [
  [-1, -1],
  [-1, 1],
  [1, -1],
  [1, 1],
];

export function boardSizeFor(seatCount: number): number {
  return seatCount === 2 ? 14 : 20;
}

export function startSquaresFor(seatCount: number): Cell[] {
  if (seatCount === 2)
    return [
      [4, 4],
      [9, 9],
    ];
  const corners: Cell[] = [
    [0, 0],
    [0, 19],
    [19, 19],
    [19, 0],
  ];
  return corners.slice(0, seatCount);
}

const holds = (board: Board, row: number, col: number, seat: number) => board[row]?.[col] === seat;

function touches(board: Board, row: number, col: number, seat: number, steps: readonly Cell[]) {
  return steps.some(([down, right]) => holds(board, row + down, col + right, seat));
}

/** Returns the first broken rule, or null for a legal placement. */
export function placementFault(
  { board, seat, start, first }: Placing,
  cells: readonly Cell[],
): Fault | null {
  for (const [row, col] of cells) {
    const square = board[row]?.[col];
    if (square === undefined) return "out_of_bounds";
    if (square !== null) return "cell_occupied";
  }
  if (first) {
    const covers = cells.some(([row, col]) => row === start[0] && col === start[1]);
    return covers ? null : "must_cover_start";
  }
  if (cells.some(([row, col]) => touches(board, row, col, seat, EDGE_STEPS))) {
    return "touches_own_edge";
  }
  const atCorner = cells.some(([row, col]) => touches(board, row, col, seat, CORNER_STEPS));
  return atCorner ? null : "no_corner_contact";
}

/** A free square that touches the seat's pieces at a corner but not along an edge. */
export function isAnchor(board: Board, seat: number, row: number, col: number): boolean {
  return (
    board[row]?.[col] === null &&
    touches(board, row, col, seat, CORNER_STEPS) &&
    !touches(board, row, col, seat, EDGE_STEPS)
  );
}

export function anchorCells(board: Board, seat: number): Cell[] {
  const anchors: Cell[] = [];
  for (let row = 0; row < board.length; row++) {
    for (let col = 0; col < board.length; col++) {
      if (isAnchor(board, seat, row, col)) anchors.push([row, col]);
    }
  }
  return anchors;
}

/**
 * Numbers every orientation of every piece consecutively, to index the placements already tried.
 */
const FIRST_ORIENTATION = new Map<Piece, number>();
let orientationCount = 0;
for (const piece of PIECE_ORDER) {
  FIRST_ORIENTATION.set(piece, orientationCount);
  orientationCount += orientationsOf(piece).length;
}
/** Largest row or column in any orientation. */
const REACH = 4;

/** Marks covered squares and those next to the seat's own pieces. */
function blockedMask({ board, seat, first }: Placing): Uint8Array {
  const size = board.length;
  const mask = new Uint8Array(size * size);
  for (let row = 0; row < size; row++) {
    for (let col = 0; col < size; col++) {
      const owner = board[row]![col]!;
      if (owner === null) continue;
      mask[row * size + col] = 1;
      if (first || owner !== seat) continue;
      if (row > 0) mask[(row - 1) * size + col] = 1;
      if (row < size - 1) mask[(row + 1) * size + col] = 1;
      if (col > 0) mask[row * size + col - 1] = 1;
      if (col < size - 1) mask[row * size + col + 1] = 1;
    }
  }
  return mask;
}

/**
 * Calls `visit` once for each legal placement, with an orientation and its offset, until it returns
 * true. Allocates nothing for illegal placements, because the bot checks hundreds of boards.
 */
function forEachPlacement(
  placing: Placing,
  pieces: readonly Piece[],
  visit: (piece: Piece, shape: readonly Cell[], down: number, right: number) => boolean,
): boolean {
  const { board, seat, start, first } = placing;
  const attachments = first ? [start] : anchorCells(board, seat);
  if (attachments.length === 0 || pieces.length === 0) return false;
  const size = board.length;
  const blocked = blockedMask(placing);
  const span = size + REACH;
  const tried = new Uint8Array(orientationCount * span * span);

  const fits = (shape: readonly Cell[], down: number, right: number) => {
    for (let index = 0; index < shape.length; index++) {
      const row = shape[index]![0] + down;
      const col = shape[index]![1] + right;
      if (row < 0 || col < 0 || row >= size || col >= size || blocked[row * size + col])
        return false;
    }
    return true;
  };
  for (const [row, col] of attachments) {
    for (const piece of pieces) {
      const shapes = orientationsOf(piece);
      for (let index = 0; index < shapes.length; index++) {
        const shape = shapes[index]!;
        for (let cell = 0; cell < shape.length; cell++) {
          const down = row - shape[cell]![0];
          const right = col - shape[cell]![1];
          const key =
            ((FIRST_ORIENTATION.get(piece)! + index) * span + down + REACH) * span + right + REACH;
          if (tried[key]) continue;
          tried[key] = 1;
          if (fits(shape, down, right) && visit(piece, shape, down, right)) return true;
        }
      }
    }
  }
  return false;
}

/** Ordered by the square where the piece attaches, then by piece and orientation. */
export function listPlacements(placing: Placing, pieces: readonly Piece[]): Placement[] {
  const placements: Placement[] = [];
  forEachPlacement(placing, pieces, (piece, shape, down, right) => {
    placements.push({ piece, cells: shape.map(([row, col]) => [row + down, col + right]) });
    return false;
  });
  return placements;
}

export function hasPlacement(placing: Placing, pieces: readonly Piece[]): boolean {
  return forEachPlacement(placing, pieces, () => true);
}

export function countPlacements(placing: Placing, pieces: readonly Piece[]): number {
  let count = 0;
  forEachPlacement(placing, pieces, () => {
    count += 1;
    return false;
  });
  return count;
}

/** Returns a new board. */
export function placeCells(board: Board, seat: number, cells: readonly Cell[]): Board {
  const rows = board.map((squares) => [...squares]);
  for (const [row, col] of cells) rows[row]![col] = seat;
  return rows;
}

const ALL_SQUARES = PIECE_ORDER.reduce((sum, piece) => sum + pieceSize(piece), 0);

/** Number of squares that a seat with these remaining pieces has covered. */
export function placedCellCount(hand: readonly Piece[]): number {
  return hand.reduce((left, piece) => left - pieceSize(piece), ALL_SQUARES);
}

const FULL_SET_BONUS = 15;
const SINGLE_LAST_BONUS = 5;

/** Bonus for placing all pieces, higher when the last one was the single square. */
export function fullSetBonus(lastPiece: Piece | null): number {
  return FULL_SET_BONUS + (lastPiece === "I1" ? SINGLE_LAST_BONUS : 0);
}

/** One point for each covered square, plus the bonus for placing all pieces. */
export function handScore(hand: readonly Piece[], lastPiece: Piece | null): number {
  return placedCellCount(hand) + (hand.length === 0 ? fullSetBonus(lastPiece) : 0);
}

export function isFullHand(hand: readonly Piece[]): boolean {
  return hand.length === PIECE_COUNT;
}
