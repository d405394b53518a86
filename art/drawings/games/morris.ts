import { lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, matter, stroke } from "../../kit/paint";
import { counter } from "../../kit/pieces";
import { group, type Point, place } from "../../kit/svg";
import { gameSet } from "./set";

const lines = `${[168, 110, 52].map((r) => box(-r, -r, r * 2, r * 2)).join("")}M0-168V-52M0 52V168M-168 0H-52M52 0H168`;
const points = [168, 110, 52].flatMap((r) =>
  [-1, 0, 1].flatMap((x) => [-1, 0, 1].filter((y) => x || y).map((y): Point => [x * r, y * r])),
);
/** Three pieces in one line, here the upper one. */
const mill: Point[] = [
  [-168, -168],
  [0, -168],
  [168, -168],
];
const rivals: Point[] = [
  [-110, 0],
  [110, 110],
  [52, -52],
  [0, 168],
];

export default gameSet({
  id: "morris",
  loading: 3,
  ground: "felt",
  motif: group(
    {},
    lifted(10, sculpt(7, fill(box(-212, -212, 424, 424, 40), matter("oak")))),
    stroke(lines, "#fff0cc", 9, { transform: "translate(2 3)", opacity: 0.5 }),
    stroke(lines, "#5b2f1a", 9),
    ...points.map(([x, y]) => fill(oval(x, y, 12), linear(["#3f2118", "#7c4a2c"], 60))),
    ...rivals.map(([x, y]) => lifted(6, place(x, y, { scale: 0.66 }, counter("ivory")))),
    ...mill.map(([x, y]) => lifted(8, place(x, y, { scale: 0.82 }, counter("ruby")))),
  ),
  loose: [counter("ruby"), counter("ivory"), counter("ruby")],
});
