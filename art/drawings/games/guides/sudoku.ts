import { digit } from "../../../kit/digits";
import { group, type Point, place } from "../../../kit/svg";
import { cells, goal, lesson, plate, way } from "./lesson";

const SIZE = 98;
const at = (i: number): Point => [123 + (i % 3) * SIZE, 82 + Math.floor(i / 3) * SIZE];
const values = [5, 3, 8, 6, 7, 2, 1, 9];

export default lesson("sudoku", {
  // A box holds eight different digits; the missing one, four, completes it.
  learn: group(
    {},
    plate(62, 21, SIZE * 3 + 24, SIZE * 3 + 24, "sky"),
    cells({ at: [74, 33], columns: 3, rows: 3, size: SIZE, gap: 6, round: 12 }, () => "#fff6e2"),
    ...values.map((value, i) => place(...at(i), { scale: 0.58 }, digit(value, "#1d2f63"))),
    goal(...at(8), 36),
    way([512, 180], [at(8)[0] + 42, at(8)[1] - 12], -30),
    cells({ at: [512, 118], columns: 1, rows: 1, size: 124, gap: 0, round: 26 }, () => "#ffc85a"),
    place(574, 180, { scale: 0.8 }, digit(4, "#4a2412")),
  ),
});
