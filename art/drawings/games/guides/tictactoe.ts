import { MARK_COLORS } from "../../../../src/games/tictactoe/marks";
import { oval } from "../../../kit/outline";
import { stroke } from "../../../kit/paint";
import { group, place } from "../../../kit/svg";
import { cells, goal, lesson, plate, SLATE } from "./lesson";

const SIZE = 62;
const LEFT = 205;
const TOP = 20;
const at = (column: number, row: number) =>
  [LEFT + (column + 0.5) * SIZE, TOP + (row + 0.5) * SIZE] as const;
const cross = (column: number, row: number) =>
  place(...at(column, row), {}, stroke("M-16-16L16 16M16-16L-16 16", MARK_COLORS.x.color, 11));
const nought = (column: number, row: number) =>
  stroke(oval(...at(column, row), 17), MARK_COLORS.o.color, 10);

export default lesson("tictactoe", {
  // A 5×5 board with three equal marks in a row. The empty square next to them completes the line.
  learn: group(
    {},
    plate(LEFT - 10, TOP - 10, SIZE * 5 + 20, SIZE * 5 + 20, SLATE),
    cells({ at: [LEFT, TOP], columns: 5, rows: 5, size: SIZE, gap: 5, round: 11 }, (x, y) =>
      y === 2 && x > 0 ? "#33499a" : "#1d2b63",
    ),
    nought(0, 2),
    cross(1, 2),
    cross(2, 2),
    cross(3, 2),
    nought(1, 0),
    nought(3, 3),
    nought(2, 1),
    cross(0, 4),
    goal(...at(4, 2), 21),
  ),
});
