import { bead, raised } from "../../../kit/flat";
import { box, oval } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import type { ToneName } from "../../../kit/palette";
import { group, place, type Svg } from "../../../kit/svg";
import { lesson, way } from "./lesson";

const button = (x: number, y: number, tone: ToneName): Svg =>
  place(
    x,
    y,
    {},
    raised(oval(0, 0, 34), tone, 6),
    stroke(oval(0, 0, 23), "#fff", 3, { opacity: 0.45 }),
    fill(oval(-8, -8, 4) + oval(8, -8, 4) + oval(-8, 8, 4) + oval(8, 8, 4), "#2a1a2e", {
      opacity: 0.75,
    }),
  );

export default lesson("buttonfootball", {
  // The disc is pulled back; a dotted line shows that it will hit the ball towards the goal.
  learn: group(
    {},
    raised(box(20, 14, 680, 328, 24), "walnut", 6),
    fill(box(34, 28, 652, 300, 12), linear(["#66c07a", "#2a7a50"], 60)),
    stroke(`M360 28V328${oval(360, 178, 60)}M686 90H606V266H686`, "#fff", 5, { opacity: 0.6 }),
    fill(box(680, 128, 24, 100, 5), "#fff6e2"),
    stroke("M250 214L456 178", "#fff6e2", 8, { "stroke-dasharray": "1 19" }),
    stroke("M480 174L664 172", "#ffd56a", 7, { "stroke-dasharray": "1 17" }),
    way([206, 222], [92, 242]),
    button(226, 218, "ruby"),
    bead(466, 176, 19, "ivory"),
    button(560, 92, "sky"),
    button(540, 272, "sky"),
    button(160, 92, "ruby"),
  ),
});
