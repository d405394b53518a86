import { group, type Point } from "../../../kit/svg";
import { stone } from "../../pieces/discs";
import { arrow, cells, goal, lesson, plate } from "./lesson";

const SIZE = 92;
const at = (column: number, row: number): Point => [
  84 + (column + 0.5) * SIZE,
  42 + (row + 0.5) * SIZE,
];

export default lesson("othello", {
  // A dark disc is placed at the free end of a row. The two light discs between dark ones turn
  // over.
  learn: group(
    {},
    plate(72, 30, SIZE * 6 + 24, SIZE * 3 + 24, "ebony"),
    cells({ at: [84, 42], columns: 6, rows: 3, size: SIZE, gap: 3, round: 4 }, (x, y) =>
      (x + y) % 2 ? "#126343" : "#1a8258",
    ),
    stone(at(1, 1), 34, "black"),
    stone(at(2, 1), 34, "white"),
    stone(at(3, 1), 34, "white"),
    stone(at(3, 0), 34, "white"),
    stone(at(1, 2), 34, "white"),
    stone(at(2, 2), 34, "black"),
    stone(at(3, 2), 34, "black"),
    stone(at(4, 2), 34, "black"),
    goal(...at(4, 1), 38),
    stone(at(4, 1), 30, "black"),
    arrow([at(2, 1)[0] - 20, at(2, 1)[1] - 42], [at(2, 1)[0] + 24, at(2, 1)[1] - 34], 14),
    arrow([at(3, 1)[0] - 20, at(3, 1)[1] - 42], [at(3, 1)[0] + 24, at(3, 1)[1] - 34], 14),
  ),
});
