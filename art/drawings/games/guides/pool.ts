import { bead } from "../../../kit/flat";
import { oval } from "../../../kit/outline";
import { fill, stroke } from "../../../kit/paint";
import type { ToneName } from "../../../kit/palette";
import { group } from "../../../kit/svg";
import { cloth, cue, rack } from "./cloth";
import { lesson, way } from "./lesson";

const R = 15;
const colours: ToneName[] = [
  "amber",
  "sky",
  "ruby",
  "plum",
  "ebony",
  "copper",
  "jade",
  "walnut",
  "amber",
  "sky",
  "ruby",
  "leaf",
  "copper",
  "jade",
  "plum",
];

export default lesson("pool", {
  // The white ball lies behind the line, the cue aims at the rack with the black ball in its middle.
  learn: group(
    {},
    cloth("#4a9ae0", "#1d4a94"),
    stroke("M212 32V328", "#fff", 4, { opacity: 0.45 }),
    ...rack(460, 180, 5, R).map(([x, y], i) =>
      group({}, bead(x, y, R, colours[i]!), fill(oval(x + 1, y, 5.5), "#fffaf0")),
    ),
    way([202, 180], [428, 180]),
    bead(176, 180, R + 1, "ivory"),
    cue(158, 180),
  ),
});
