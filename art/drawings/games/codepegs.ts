import { lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, matter } from "../../kit/paint";
import type { ToneName } from "../../kit/palette";
import { ball } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const rows: (ToneName | undefined)[][] = [
  ["ruby", "amber", "jade", "sky"],
  ["amber", "plum", "jade", "ruby"],
  ["sky", "jade", undefined, undefined],
];
/** Small answers beside each row: right place, right colour. */
const answers = ["RRRR", "RIR.", "...."];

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
      const top = (y - 1) * 114;
      return [
        fill(box(-196, top - 50, 392, 100, 30), "#3f2118", { opacity: 0.4 }),
        ...row.map((tone, x) => {
          const left = -150 + x * 82;
          return tone
            ? lifted(4, place(left, top, { scale: 0.76 }, ball(tone)))
            : hole(left, top, 25);
        }),
        ...[...answers[y]!].map((answer, i) => {
          const [ax, ay] = [148 + (i % 2) * 30, top - 15 + Math.floor(i / 2) * 30];
          return answer === "."
            ? hole(ax, ay, 8)
            : sculpt(4, fill(oval(ax, ay, 12), answer === "R" ? "#e23a50" : "#fff3dc"));
        }),
      ];
    }),
  ),
  loose: [ball("ruby"), ball("amber"), ball("jade")],
});
