import { lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import type { ToneName } from "../../kit/palette";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const CREAM = linear(["#ffffff", "#f6dfb4"], 60);
const key = (tone: ToneName, sign: string, dots = "") =>
  group(
    {},
    sculpt(8, fill(box(-90, -90, 180, 180, 44), skin(tone))),
    sculpt(5, stroke(sign, CREAM, 26), fill(dots, CREAM)),
  );
export const plus = key("jade", "M0-46V46M-46 0H46");
const minus = key("ruby", "M-44 0H44M-44 1H44");
export const times = key("amber", "M-34-34L34 34M34-34L-34 34");
const divide = key("sky", "M-46 0H46M-46 1H46", oval(0, -42, 15) + oval(0, 42, 15));

export default gameSet({
  id: "math24",
  loading: 4,
  ground: "night",
  motif: group(
    {},
    lifted(10, place(-102, -102, { turn: -4 }, plus)),
    lifted(10, place(102, -102, { turn: 4 }, minus)),
    lifted(10, place(-102, 102, { turn: 4 }, times)),
    lifted(10, place(102, 102, { turn: -4 }, divide)),
  ),
  loose: [
    place(0, 0, { scale: 0.55 }, plus),
    place(0, 0, { scale: 0.55 }, times),
    place(0, 0, { scale: 0.55 }, divide),
  ],
});
