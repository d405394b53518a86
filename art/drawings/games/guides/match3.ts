import { raised } from "../../../kit/flat";
import { oval, polygon, regular } from "../../../kit/outline";
import { fill } from "../../../kit/paint";
import { group, type Point, place, type Svg } from "../../../kit/svg";
import { cells, lesson, plate, way } from "./lesson";

const SIZE = 80;
const at = (column: number, row: number): Point => [
  160 + (column + 0.5) * SIZE,
  20 + (row + 0.5) * SIZE,
];
const gems: Record<string, Svg> = {
  r: group(
    {},
    raised(
      polygon(
        [
          [-17, -24],
          [17, -24],
          [30, -6],
          [0, 28],
          [-30, -6],
        ],
        4,
      ),
      "ruby",
      4,
    ),
    fill("M-12-20H12L8-7H-8z", "#fff", { opacity: 0.4 }),
  ),
  b: raised(oval(0, 0, 25), "sky", 4),
  g: raised(regular(0, 0, 27, 6, 5), "jade", 4),
  y: raised(regular(0, 0, 30, 4, 5), "amber", 4),
};
const rows = ["gbygb", "ygrby", "rrbgy", "bygrb"];

export default lesson("match3", {
  // The red gem above changes places with the blue one below it: three reds stand in a line.
  learn: group(
    {},
    plate(150, 10, SIZE * 5 + 20, SIZE * 4 + 20, "plum"),
    cells({ at: [160, 20], columns: 5, rows: 4, size: SIZE }, (x, y) =>
      y === 2 && x < 3 ? "#d98a3c" : x === 2 && y === 1 ? "#a8682e" : "#3b1d5c",
    ),
    ...rows.flatMap((row, y) => [...row].map((gem, x) => place(...at(x, y), {}, gems[gem]!))),
    way([at(2, 1)[0] + 32, at(2, 1)[1] - 6], [at(2, 2)[0] + 30, at(2, 2)[1] + 6], 12),
    way([at(2, 2)[0] - 32, at(2, 2)[1] + 6], [at(2, 1)[0] - 30, at(2, 1)[1] - 6], 12),
  ),
});
