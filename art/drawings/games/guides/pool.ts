import { bead } from "../../../kit/flat";
import { oval } from "../../../kit/outline";
import { fill, stroke } from "../../../kit/paint";
import { type ToneName, toneOf } from "../../../kit/palette";
import { group, type Point, type Svg } from "../../../kit/svg";
import { cloth, cue, rack } from "./cloth";
import { arrow, lesson } from "./lesson";

const R = 15;
/**
 * Seven plain and seven striped balls, with one of each kind in the back corners and the black one
 * in the middle.
 */
const RACK = "p s p s 8 p p s p s s p s s p".split(" ");
const colours: ToneName[] = ["amber", "sky", "ruby", "plum", "copper", "jade", "walnut"];

/** Each colour is used once for a plain and once for a striped ball. */
const sameBefore = (place: number) =>
  RACK.slice(0, place).filter((kind) => kind === RACK[place]).length;

const ball = ([x, y]: Point, kind: string, tone: ToneName): Svg =>
  kind === "s"
    ? group(
        {},
        bead(x, y, R, "ivory"),
        stroke(`M${x - 9} ${y + 7}L${x + 9} ${y - 7}`, toneOf(tone).base, 12, {
          "stroke-linecap": "butt",
        }),
        fill(oval(x, y, 4.5), "#fffaf0"),
      )
    : group({}, bead(x, y, R, tone), fill(oval(x + 1, y, 5.5), "#fffaf0"));

export default lesson("pool", {
  // The white ball is behind the line, and the cue aims at the rack.
  learn: group(
    {},
    cloth("#4a9ae0", "#1d4a94", "ebony"),
    stroke("M212 32V328", "#fff", 4, { opacity: 0.45 }),
    ...rack(460, 180, 5, R).map((at, i) =>
      ball(at, RACK[i]!, RACK[i] === "8" ? "ebony" : colours[sameBefore(i)]!),
    ),
    arrow([202, 180], [428, 180]),
    bead(176, 180, R + 1, "ivory"),
    cue(158, 180),
  ),
});
