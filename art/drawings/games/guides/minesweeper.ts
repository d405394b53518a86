import { raised } from "../../../kit/flat";
import { box } from "../../../kit/outline";
import { fill, stroke } from "../../../kit/paint";
import { group, type Point, place } from "../../../kit/svg";
import { cells, goal, lesson, NIGHT, plate } from "./lesson";

const SIZE = 80;
const at = (column: number, row: number): Point => [
  160 + (column + 0.5) * SIZE,
  20 + (row + 0.5) * SIZE,
];
/** F is the only covered field. Digits count the mines around them. */
const clues = ["...1F", "...11", ".....", "....."];

export default lesson("minesweeper", {
  // The 1 has a single covered neighbour, so the mine must be there. A flag marks it.
  learn: (write) =>
    group(
      {},
      plate(150, 10, SIZE * 5 + 20, SIZE * 4 + 20, NIGHT),
      stroke(box(150, 10, SIZE * 5 + 20, SIZE * 4 + 20, 18), "#5a82c8", 3),
      cells({ at: [160, 20], columns: 5, rows: 4, size: SIZE }, (x, y) =>
        clues[y]![x] === "F" ? undefined : "#0b1a34",
      ),
      goal(...at(3, 1), 34),
      ...clues.flatMap((row, y) =>
        [...row].map((clue, x) =>
          clue === "1" ? place(...at(x, y), { scale: 0.5 }, write(1, "#57d7ed")) : "",
        ),
      ),
      raised(box(at(4, 0)[0] - 37, at(4, 0)[1] - 37, 74, 72, 12), "sky", 4),
      place(
        ...at(4, 0),
        {},
        fill(box(-15, -26, 6, 50, 3), "#ffdc8b"),
        fill(box(-24, 20, 24, 6, 3), "#ffdc8b"),
        fill("M-9-26L22-13L-9 0z", "#f5606c"),
      ),
    ),
});
