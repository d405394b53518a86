/*
 * Draws a peg board with three guesses and the answer to each. The guesses and the answers are two
 * lists matched by row number, and the motif turns each pair into a panel, four peg places and a
 * two by two block of marks.
 */
import { lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, matter } from "../../kit/paint";
import { group, place } from "../../kit/svg";
import { marks, type Peg, pegs } from "../pieces/codepegs";
import { gameSet } from "./set";

/** The code is circle, triangle, square, diamond. The third guess is incomplete. */
const rows: readonly (readonly (Peg | undefined)[])[] = [
  ["circle", "diamond", "square", "triangle"],
  ["circle", "triangle", "diamond", "square"],
  ["circle", "triangle", undefined, undefined],
];
/**
 * One string per row above, four characters each: E is an exact mark, a dot is an empty hole, and
 * any other character gives the `elsewhere` mark. In the first guess circle and square are in
 * place and the other two are swapped, hence EEMM.
 */
const answers = ["EEMM", "EEMM", "...."];

const hole = (x: number, y: number, r: number) =>
  fill(oval(x, y, r), linear(["#2a130c", "#7c4a2c"], 70));

export default gameSet({
  id: "codepegs",
  loading: 1,
  ground: "dusk",
  motif: group(
    {},
    lifted(10, sculpt(7, fill(box(-212, -186, 424, 372, 44), matter("walnut")))),
    ...rows.flatMap((row, y) => {
      // Rows are centred on -114, 0 and 114. This is the middle of the panel, which reaches 50
      // either way.
      const top = (y - 1) * 114;
      return [
        fill(box(-196, top - 50, 392, 100, 30), "#3f2118", { opacity: 0.4 }),
        ...row.map((peg, x) => {
          const left = -150 + x * 82;
          return peg ? place(left, top - 3, { scale: 0.98 }, pegs[peg]) : hole(left, top, 25);
        }),
        ...[...answers[y]!].map((answer, i) => {
          // The marks fill left to right, then down: mark 3 lands at 178, top + 15.
          const [ax, ay] = [148 + (i % 2) * 30, top - 15 + Math.floor(i / 2) * 30];
          return answer === "."
            ? hole(ax, ay, 8)
            : place(ax, ay, { scale: 0.8 }, answer === "E" ? marks.exact : marks.elsewhere);
        }),
      ];
    }),
  ),
  loose: [pegs.circle, pegs.diamond, pegs.square],
});
