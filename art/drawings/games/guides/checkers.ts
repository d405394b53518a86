import { group, type Point } from "../../../kit/svg";
import pieces from "../../pieces/checkers";
import { arrow, cells, DARK_WOOD, goal, lesson, plate, tablePieces } from "./lesson";

const SIZE = 78;
const at = (column: number, row: number): Point => [
  126 + (column + 0.5) * SIZE,
  24 + (row + 0.5) * SIZE,
];
const piece = tablePieces(pieces);
const man = (colour: "red" | "charcoal", column: number, row: number) =>
  piece(`checkers/piece-${colour}`, at(column, row), SIZE * 0.86);

export default lesson(
  "checkers",
  {
    // A red piece jumps over a black one to the free square behind it and captures it.
    learn: group(
      {},
      plate(116, 14, SIZE * 6 + 20, SIZE * 4 + 20, DARK_WOOD, 12),
      cells({ at: [126, 24], columns: 6, rows: 4, size: SIZE, gap: 0, round: 0 }, (x, y) =>
        (x + y) % 2 ? "#5f3f2b" : "#d2b088",
      ),
      man("charcoal", 5, 0),
      man("red", 0, 3),
      man("red", 2, 3),
      man("charcoal", 3, 2),
      goal(...at(4, 1), 28),
      arrow([at(2, 3)[0] + 12, at(2, 3)[1] - 22], [at(4, 1)[0] - 12, at(4, 1)[1] + 2], 40),
    ),
  },
  pieces,
);
