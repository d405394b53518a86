import { cellAt, isOnBoard, type Marks, type Spot, spotsOf, withMark } from "@/runtime/grid/spots";
import type { PlayerId } from "@/runtime/rules/state";

/** 5 × 5 boxes between 6 × 6 dots. */
export const BOXES = 5;
export const DOTS = BOXES + 1;

export type Orientation = "h" | "v";

/** Starts at the dot in `row` and `col` and goes to the next dot, right (`h`) or down (`v`). */
export type Line = { orientation: Orientation } & Spot;

export type Grid = Marks<PlayerId>;

/** The player who drew each line and who owns each box. */
export interface Drawing {
  hEdges: Grid;
  vEdges: Grid;
  boxes: Grid;
}

/** Number of rows and columns of the horizontal and vertical lines. */
export const EXTENTS: Record<Orientation, readonly [rows: number, cols: number]> = {
  h: [DOTS, BOXES],
  v: [BOXES, DOTS],
};

/** Horizontal lines first, then vertical ones, each row by row. */
export const LINES: readonly Line[] = (["h", "v"] as const).flatMap((orientation) =>
  spotsOf(...EXTENTS[orientation]).map((spot) => ({ orientation, ...spot })),
);

export const BOX_SPOTS: readonly Spot[] = spotsOf(BOXES, BOXES);

/** Null for an open line. */
export function drawerOf({ hEdges, vEdges }: Pick<Drawing, "hEdges" | "vEdges">, line: Line) {
  return cellAt(line.orientation === "h" ? hEdges : vEdges, line.row, line.col);
}

/** One box at the border, otherwise two: above and below, or left and right. */
export function boxesBeside({ orientation, row, col }: Line): Spot[] {
  const before = orientation === "h" ? { row: row - 1, col } : { row, col: col - 1 };
  return [before, { row, col }].filter((box) => isOnBoard(BOXES, BOXES, box.row, box.col));
}

/** Top, bottom, left, right. */
export function sidesOf({ row, col }: Spot): Line[] {
  return [
    { orientation: "h", row, col },
    { orientation: "h", row: row + 1, col },
    { orientation: "v", row, col },
    { orientation: "v", row, col: col + 1 },
  ];
}

export function sidesDrawn(drawing: Drawing, box: Spot): number {
  return sidesOf(box).filter((side) => drawerOf(drawing, side) !== null).length;
}

/** Boxes that drawing this open line would complete. */
export function boxesClosedBy(drawing: Drawing, line: Line): Spot[] {
  return boxesBeside(line).filter((box) => sidesDrawn(drawing, box) === 3);
}

export function undrawnEdges(drawing: Pick<Drawing, "hEdges" | "vEdges">): Line[] {
  return LINES.filter((line) => drawerOf(drawing, line) === null);
}

/** Returns a new drawing; `owner` also gets the boxes that the line completes. */
export function drawEdge(drawing: Drawing, line: Line, owner: PlayerId): Drawing {
  const grid = line.orientation === "h" ? "hEdges" : "vEdges";
  return {
    ...drawing,
    [grid]: withMark(drawing[grid], line.row, line.col, owner),
    boxes: boxesClosedBy(drawing, line).reduce(
      (boxes, { row, col }) => withMark(boxes, row, col, owner),
      drawing.boxes,
    ),
  };
}

export function boxesOwned(boxes: Grid, owner: PlayerId): number {
  return boxes.flat().filter((cell) => cell === owner).length;
}
