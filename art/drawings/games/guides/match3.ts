import { box } from "../../../kit/outline";
import { stroke } from "../../../kit/paint";
import { define, el, group, type Point, place, type Svg } from "../../../kit/svg";
import { cutGem } from "../../pieces/gems";
import { arrow, cells, lesson, NIGHT, plate } from "./lesson";

const SIZE = 80;
const at = (column: number, row: number): Point => [
  160 + (column + 0.5) * SIZE,
  20 + (row + 0.5) * SIZE,
];

/** Defined once and reused, to keep the file small. */
const gem = (kind: number): Svg => el("use", { href: `#${define("g", {}, cutGem(kind))}` });

/** The numbers are the game's kinds of gems. */
const rows = ["21421", "42013", "00124", "13402"];

export default lesson("match3", {
  // The red gem above swaps places with the blue one below, which puts three reds in a line.
  learn: group(
    {},
    plate(150, 10, SIZE * 5 + 20, SIZE * 4 + 20, NIGHT),
    stroke(box(150, 10, SIZE * 5 + 20, SIZE * 4 + 20, 18), "#d7b978", 3),
    cells({ at: [160, 20], columns: 5, rows: 4, size: SIZE, round: 12 }, (x, y) =>
      y === 2 && x < 3 ? "#b3762a" : x === 2 && y === 1 ? "#7d5426" : "#141a36",
    ),
    ...rows.flatMap((row, y) =>
      [...row].map((kind, x) => place(...at(x, y), { scale: 1.08 }, gem(Number(kind)))),
    ),
    arrow([at(2, 1)[0] + 32, at(2, 1)[1] - 6], [at(2, 2)[0] + 30, at(2, 2)[1] + 6], 12),
    arrow([at(2, 2)[0] - 32, at(2, 2)[1] + 6], [at(2, 1)[0] - 30, at(2, 1)[1] - 6], 12),
  ),
});
