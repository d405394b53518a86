import type { Grid } from "./board";
import { BOX_SPOTS, boxesBeside, drawerOf, LINES, type Line, sidesOf } from "./board";

/** Indexes: lines in the order of `LINES`, boxes row by row. */
export type LineIndex = number;
export type BoxIndex = number;

/** A mutable board for searches: `draw` adds a line, `rewind` takes lines back. */
export interface EdgeBoard {
  /** By line: 1 if it is drawn. */
  drawn: Uint8Array;
  /** By box: number of drawn sides. */
  sides: Uint8Array;
  /** Lines drawn with `draw`, oldest first. */
  trail: LineIndex[];
  /** Bit masks of the horizontal and vertical lines; together they identify the position. */
  low: number;
  high: number;
}

const HALF = LINES.length / 2;

export function indexOfLine({ orientation, row, col }: Line): LineIndex {
  return orientation === "h" ? row * 5 + col : HALF + row * 6 + col;
}

export const EDGE_BOXES: readonly (readonly BoxIndex[])[] = LINES.map((line) =>
  boxesBeside(line).map(({ row, col }) => row * 5 + col),
);
export const BOX_EDGES: readonly (readonly LineIndex[])[] = BOX_SPOTS.map((box) =>
  sidesOf(box).map(indexOfLine),
);

export function edgeBoardOf(grids: { hEdges: Grid; vEdges: Grid }): EdgeBoard {
  const board: EdgeBoard = {
    drawn: new Uint8Array(LINES.length),
    sides: new Uint8Array(BOX_EDGES.length),
    trail: [],
    low: 0,
    high: 0,
  };
  for (const [index, line] of LINES.entries())
    if (drawerOf(grids, line) !== null) mark(board, index, 1);
  return board;
}

export function isOpen({ drawn }: EdgeBoard, line: LineIndex): boolean {
  return drawn[line] === 0;
}

/** Number of boxes that the line would complete. */
export function closes({ sides }: EdgeBoard, line: LineIndex): number {
  let count = 0;
  for (const box of EDGE_BOXES[line]!) if (sides[box] === 3) count += 1;
  return count;
}

/** Whether the opponent couldn't complete a box after this line. */
export function isSafe({ sides }: EdgeBoard, line: LineIndex): boolean {
  return EDGE_BOXES[line]!.every((box) => sides[box]! < 2);
}

export function openEdges(board: EdgeBoard): LineIndex[] {
  const open: LineIndex[] = [];
  for (let line = 0; line < LINES.length; line++) if (board.drawn[line] === 0) open.push(line);
  return open;
}

/** Returns the number of completed boxes. */
export function draw(board: EdgeBoard, line: LineIndex): number {
  const closed = closes(board, line);
  mark(board, line, 1);
  board.trail.push(line);
  return closed;
}

/** Takes back the last lines until `trail` has `depth` entries. */
export function rewind(board: EdgeBoard, depth: number): void {
  while (board.trail.length > depth) mark(board, board.trail.pop()!, -1);
}

/** Boxes that lack only one side. */
export function capturable({ sides }: EdgeBoard): BoxIndex[] {
  const boxes: BoxIndex[] = [];
  for (let box = 0; box < sides.length; box++) if (sides[box] === 3) boxes.push(box);
  return boxes;
}

export function openSides({ drawn }: EdgeBoard, box: BoxIndex): LineIndex[] {
  return BOX_EDGES[box]!.filter((line) => drawn[line] === 0);
}

/** The box on the other side of the line; −1 at the border. */
export function across(line: LineIndex, box: BoxIndex): BoxIndex {
  return EDGE_BOXES[line]!.find((other) => other !== box) ?? -1;
}

function mark(board: EdgeBoard, line: LineIndex, change: 1 | -1): void {
  board.drawn[line] = change === 1 ? 1 : 0;
  for (const box of EDGE_BOXES[line]!) board.sides[box]! += change;
  if (line < HALF) board.low ^= 1 << line;
  else board.high ^= 1 << (line - HALF);
}
