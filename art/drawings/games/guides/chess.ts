import { oval } from "../../../kit/outline";
import { fill, stroke } from "../../../kit/paint";
import { group, type Point } from "../../../kit/svg";
import pieces from "../../pieces/chess";
import { arrow, cells, DARK_WOOD, goal, lesson, plate, tablePieces } from "./lesson";

const piece = tablePieces(pieces);

/** A section of the board: number of squares, their size, and their position. */
function part(columns: number, rows: number, size: number) {
  const left = 360 - (columns * size) / 2;
  const top = 180 - (rows * size) / 2;
  const at = (column: number, row: number): Point => [
    left + (column + 0.5) * size,
    top + (row + 0.5) * size,
  ];
  return {
    at,
    board: group(
      {},
      plate(left - 10, top - 10, columns * size + 20, rows * size + 20, DARK_WOOD, 12),
      cells({ at: [left, top], columns, rows, size, gap: 0, round: 0 }, (x, y) =>
        (x + y) % 2 ? "#508f91" : "#d8e3d7",
      ),
    ),
    man: (column: number, row: number, code: string) =>
      piece(`chess/${code}`, at(column, row), size * 1.02),
  };
}

const field = part(6, 4, 78);
const leap = part(7, 5, 64);
const corner = part(6, 4, 78);

const leaps: Point[] = [
  [2, 0],
  [4, 0],
  [1, 1],
  [5, 1],
  [1, 3],
  [5, 3],
  [2, 4],
  [4, 4],
];

export default lesson(
  "chess",
  {
    // From the second row, a pawn may move two squares at once.
    learn: group(
      {},
      field.board,
      field.man(1, 2, "wP"),
      field.man(4, 2, "wP"),
      fill(oval(...field.at(2, 1), 9), "#2b3152", { opacity: 0.5 }),
      goal(...field.at(2, 0), 28),
      field.man(2, 2, "wP"),
      arrow(
        [field.at(2, 2)[0], field.at(2, 2)[1] - 34],
        [field.at(2, 0)[0], field.at(2, 0)[1] + 12],
      ),
    ),
    // A knight in the middle and the eight squares that it can reach, one of them by jumping over a
    // pawn.
    knight: group(
      {},
      leap.board,
      ...leaps.map(([x, y]) => goal(...leap.at(x, y), 17)),
      leap.man(3, 1, "bP"),
      leap.man(3, 2, "wN"),
      arrow(
        [leap.at(3, 2)[0] + 16, leap.at(3, 2)[1] - 24],
        [leap.at(4, 0)[0] - 4, leap.at(4, 0)[1] + 14],
        -16,
      ),
    ),
    // The dark king stands in the corner. The queen gives check and is protected by her own king.
    mate: group(
      {},
      corner.board,
      cells(
        {
          at: [corner.at(0, 0)[0] - 39, corner.at(0, 0)[1] - 39],
          columns: 2,
          rows: 2,
          size: 78,
          gap: 0,
          round: 0,
        },
        (x, y) => (x && y ? undefined : "rgb(211 50 74 / 0.55)"),
      ),
      stroke(`M${corner.at(1, 1).join(" ")}L${corner.at(0, 0).join(" ")}`, "#ffd56a", 7, {
        "stroke-dasharray": "1 15",
      }),
      corner.man(0, 0, "bK"),
      corner.man(1, 1, "wQ"),
      corner.man(2, 2, "wK"),
    ),
  },
  pieces,
);
