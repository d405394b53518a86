import { shade } from "../../../kit/flat";
import { stroke } from "../../../kit/paint";
import { group, type Svg } from "../../../kit/svg";
import pieces from "../../pieces/wobblytower";
import { lesson, tablePieces, verdict } from "./lesson";

const piece = tablePieces(pieces);
const WIDTH = 216;
const floor = (x: number, y: number, turn = 0, kind = "storey-v1"): Svg =>
  piece(`wobblytower/${kind}`, [x, y], WIDTH, { turn });
/** Two floors on top of the shop at the foot of the tower. */
const house = (x: number): Svg =>
  group(
    {},
    shade(x, 326, 150, 14),
    floor(x, 286, 0, "shopfront-v1"),
    floor(x + 3, 221),
    floor(x - 2, 157),
  );
export default lesson(
  "wobblytower",
  {
    // On the right, the floor lands in the middle and the tower stands. On the left, it tips over
    // the edge.
    learn: group(
      {},
      stroke("M372 40V320", "#fff", 3, { opacity: 0.2, "stroke-dasharray": "2 14" }),
      house(540),
      floor(540, 93, 0, "gold-storey-v1"),
      verdict(684, 62, true, 1.2),
      house(220),
      floor(128, 92, -15, "gold-storey-v1"),
      stroke("M22 130Q6 166 20 204", "#ff9a90", 7),
      verdict(324, 62, false, 1.2),
    ),
  },
  pieces,
);
