import { raised, shade } from "../../../kit/flat";
import { box } from "../../../kit/outline";
import { fill, stroke } from "../../../kit/paint";
import type { ToneName } from "../../../kit/palette";
import { group, place, type Svg } from "../../../kit/svg";
import { lesson, verdict } from "./lesson";

const floor = (x: number, y: number, tone: ToneName, turn = 0): Svg =>
  place(
    x,
    y,
    { turn },
    raised(box(-80, -58, 160, 56, 7), tone, 4),
    fill([-50, 0, 50].map((at) => box(at - 15, -48, 30, 34, 5)).join(""), "#ffe29a"),
  );
const house = (x: number, top: Svg): Svg =>
  group(
    {},
    shade(x, 318, 130, 16),
    floor(x, 314, "copper"),
    floor(x + 3, 254, "jade"),
    floor(x - 2, 194, "sky"),
    top,
  );

export default lesson("wobblytower", {
  // Left, the floor lands in the middle and the tower stands. Right, it lands on the edge and tips.
  learn: group(
    {},
    stroke("M360 40V320", "#fff", 3, { opacity: 0.2, "stroke-dasharray": "2 14" }),
    house(190, floor(190, 134, "amber")),
    stroke("M190 22V70M152 74L190 50L228 74", "#ffe9b0", 5),
    verdict(304, 96, true, 1.2),
    house(500, floor(582, 138, "amber", 15)),
    stroke("M582 14V58M548 62L582 40L618 74", "#ffe9b0", 5),
    stroke("M676 128Q694 160 680 196", "#ff9a90", 7),
    verdict(430, 96, false, 1.2),
  ),
});
