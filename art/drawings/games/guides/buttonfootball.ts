import { bead, raised } from "../../../kit/flat";
import { box, oval } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, place, type Svg } from "../../../kit/svg";
import { lesson, way } from "./lesson";

/** The emblems that the discs carry on the table, in a square of 24. */
const EMBLEMS = {
  ruby: "M14 2 5 13.5h6L9 22l10-12h-6z",
  sky: "M9.5 3h4L7 21H3zM17.5 3h4L15 21h-4z",
};

const disc = (x: number, y: number, side: keyof typeof EMBLEMS): Svg =>
  place(
    x,
    y,
    {},
    raised(oval(0, 0, 34), side, 6),
    stroke(oval(0, 0, 29), "#fff", 3, { opacity: 0.45 }),
    place(-21.6, -21.6, { scale: 1.8 }, fill(EMBLEMS[side], "#fff6e2")),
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
    disc(226, 218, "ruby"),
    bead(466, 176, 19, "ivory"),
    disc(560, 92, "sky"),
    disc(540, 272, "sky"),
    disc(160, 92, "ruby"),
  ),
});
