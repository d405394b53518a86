import { cellAt, isOnBoard, type Marks, type Spot, spotsOf, withMark } from "@/runtime/grid/spots";
import type { PlayerId } from "@/runtime/rules/state";

/** 25 boxes between 6 by 6 dots. */
export const BOXES = 5;
export const DOTS = BOXES + 1;

export type Orientation = "h" | "v";

/** A line from the dot at its row and column to the next one, to the right or down. */
export type Line = { orientation: Orientation } & Spot;

export type Grid = Marks<PlayerId>;

/** Who has drawn each line, and who owns each box. */
export interface Drawing {
  hEdges: Grid;
  vEdges: Grid;
  boxes: Grid;
}

/** Rows and columns of the lines that run in each direction. */
export const EXTENTS: Record<Orientation, readonly [rows: number, cols: number]> = {
  h: [DOTS, BOXES],
  v: [BOXES, DOTS],
};

/** Every line: those across first, each kind row by row. */
export const LINES: readonly Line[] = (["h", "v"] as const).flatMap((orientation) =>
  spotsOf(...EXTENTS[orientation]).map((spot) => ({ orientation, ...spot })),
);

export const BOX_SPOTS: readonly Spot[] = spotsOf(BOXES, BOXES);

/** Whoever drew the line; null while it is open. */
export function drawerOf({ hEdges, vEdges }: Pick<Drawing, "hEdges" | "vEdges">, line: Line) {
  return cellAt(line.orientation === "h" ? hEdges : vEdges, line.row, line.col);
}

/** The one or two boxes beside a line: above before below, left before right. */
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

/** The boxes that an open line would complete. */
export function boxesClosedBy(drawing: Drawing, line: Line): Spot[] {
  return boxesBeside(line).filter((box) => sidesDrawn(drawing, box) === 3);
}

export function undrawnEdges(drawing: Pick<Drawing, "hEdges" | "vEdges">): Line[] {
  return LINES.filter((line) => drawerOf(drawing, line) === null);
}

/** The drawing with one line more, and with the boxes that it closes. */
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
