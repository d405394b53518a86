import { lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, matter, stroke } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** A two-sided disc. The colour of its back is visible at the rim. */
const stone = (face: ToneName, back: ToneName) =>
  group(
    {},
    fill(oval(3, 9, 50), toneOf(back).base),
    sculpt(9, fill(oval(0, 0, 50), linear([toneOf(face).light, toneOf(face).base], 60))),
  );
const dark = stone("ebony", "ivory");
const pale = stone("ivory", "ebony");

/** The four discs at the start of every game. */
const opening = [
  [-88, -88, pale],
  [88, -88, dark],
  [-88, 88, dark],
  [88, 88, pale],
] as const;

export default gameSet({
  id: "othello",
  loading: 3,
  ground: "walnut",
  motif: group(
    {},
    lifted(10, sculpt(7, fill(box(-210, -210, 420, 420, 38), matter("ebony")))),
    fill(box(-186, -186, 372, 372, 20), linear(["#4cc492", "#177a5a"], 60)),
    stroke("M0-186V186M-186 0H186", "#0c4a3c", 8),
    ...opening.map(([x, y, stone]) => lifted(8, place(x, y - 4, { scale: 1.46 }, stone))),
  ),
  loose: [dark, pale, dark],
});
