import { group, type Point } from "../../../kit/svg";
import { cells, chequer, goal, lesson, piece, plate, way } from "./lesson";

const SIZE = 78;
const at = (column: number, row: number): Point => [
  126 + (column + 0.5) * SIZE,
  24 + (row + 0.5) * SIZE,
];

export default lesson("checkers", {
  // A pale checker jumps over a red one to the free square behind it, and takes it.
  learn: group(
    {},
    plate(116, 14, SIZE * 6 + 20, SIZE * 4 + 20, "walnut", 12),
    cells({ at: [126, 24], columns: 6, rows: 4, size: SIZE, gap: 0, round: 0 }, chequer),
    piece(...at(5, 0), 29, "ruby"),
    piece(...at(0, 3), 29, "ivory"),
    piece(...at(2, 3), 29, "ivory"),
    piece(...at(3, 2), 29, "ruby"),
    goal(...at(4, 1), 28),
    way([at(2, 3)[0] + 12, at(2, 3)[1] - 22], [at(4, 1)[0] - 12, at(4, 1)[1] + 2], 40),
  ),
});
