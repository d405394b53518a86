import { group, type Point, place } from "../../../kit/svg";
import { arrow, cells, goal, lesson, plate } from "./lesson";

const SIZE = 98;
const at = (i: number): Point => [123 + (i % 3) * SIZE, 82 + Math.floor(i / 3) * SIZE];
/** The colour of the grid lines on the table. */
const JADE = { light: "#8ff0cb", base: "#41a283", deep: "#17614b" };
const values = [5, 3, 8, 6, 7, 2, 1, 9];

export default lesson("sudoku", {
  // Each box has different digits. Here only the four is missing.
  learn: (write) =>
    group(
      {},
      plate(62, 21, SIZE * 3 + 24, SIZE * 3 + 24, JADE),
      cells({ at: [74, 33], columns: 3, rows: 3, size: SIZE, gap: 3, round: 2 }, () => "#173a34"),
      ...values.map((value, i) => place(...at(i), { scale: 0.58 }, write(value, "#dbe3f5"))),
      goal(...at(8), 36),
      arrow([512, 180], [at(8)[0] + 42, at(8)[1] - 12], -30),
      plate(512, 118, 124, 124, "night", 26),
      place(574, 180, { scale: 0.8 }, write(4, "#ffe9b0")),
    ),
});
