import { bead } from "../../../kit/flat";
import { oval } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, type Point, place } from "../../../kit/svg";
import { SNAKE } from "../snake";
import { cells, lesson, plate, way } from "./lesson";

const SIZE = 64;
const at = (column: number, row: number): Point => [
  136 + (column + 0.5) * SIZE,
  20 + (row + 0.5) * SIZE,
];
const [headX, headY] = at(4, 2);
const path = `M${at(1, 4).join(" ")}V${at(1, 2)[1]}H${headX}`;

export default lesson("snake", {
  // The snake turns at a right angle, up towards the apple.
  learn: group(
    {},
    plate(126, 10, SIZE * 7 + 20, SIZE * 5 + 20, "ebony"),
    cells({ at: [136, 20], columns: 7, rows: 5, size: SIZE }, (x, y) =>
      (x + y) % 2 ? "#1f4656" : "#1a3c4c",
    ),
    stroke(path, "#0f3a2c", 50),
    stroke(path, linear(SNAKE.skin, 60), 43),
    stroke(path, SNAKE.scales, 9, { "stroke-dasharray": "1 31", opacity: 0.7 }),
    fill(oval(headX + 8, headY - 11, 10) + oval(headX + 8, headY + 11, 10), "#fffdf2"),
    fill(oval(headX + 11, headY - 12, 5) + oval(headX + 11, headY + 10, 5), "#14182e"),
    way([headX, headY - 30], [headX, at(4, 0)[1] + 34]),
    place(
      ...at(4, 0),
      {},
      bead(0, 3, 22, "ruby"),
      stroke("M0-17Q1-26 7-30", "#8a4a24", 4),
      fill("M4-22C12-34 26-32 28-24C22-16 10-16 4-22z", "#8fd05a"),
    ),
  ),
});
