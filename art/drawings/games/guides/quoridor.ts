import { flatPawn, raised } from "../../../kit/flat";
import { box } from "../../../kit/outline";
import { group, type Point, place } from "../../../kit/svg";
import { cells, lesson, plate, way } from "./lesson";

const SIZE = 80;
const at = (column: number, row: number): Point => [
  120 + (column + 0.5) * SIZE,
  20 + (row + 0.5) * SIZE,
];

export default lesson("quoridor", {
  // A wall stands before the pawn; the way around it stays open.
  learn: group(
    {},
    plate(110, 10, SIZE * 6 + 20, SIZE * 4 + 20, "walnut"),
    cells({ at: [120, 20], columns: 6, rows: 4, size: SIZE, gap: 14, round: 9 }, (_, y) =>
      y === 0 ? "#ffd98a" : "#ecc692",
    ),
    raised(box(120 + SIZE + 7, 20 + SIZE * 2 - 7, SIZE * 2 - 14, 14, 5), "jade", 5),
    raised(box(120 + SIZE * 4 - 7, 20 + 7, 14, SIZE * 2 - 14, 5), "jade", 5),
    way([at(2, 2)[0] + 22, at(2, 2)[1]], [at(3, 2)[0] + 4, at(3, 2)[1]]),
    way([at(3, 2)[0] + 4, at(3, 2)[1] - 16], [at(3, 0)[0] + 4, at(3, 0)[1] + 4]),
    place(at(2, 2)[0], at(2, 2)[1] + 22, { scale: 0.62 }, flatPawn("ruby")),
    place(at(4, 1)[0], at(4, 1)[1] + 22, { scale: 0.62 }, flatPawn("sky")),
  ),
});
