import { eightStar } from "../../../kit/cards";
import { bead, raised } from "../../../kit/flat";
import { box, oval } from "../../../kit/outline";
import { fill } from "../../../kit/paint";
import { group, place, type Svg } from "../../../kit/svg";
import { goal, lesson } from "./lesson";

const closed = (x: number, y: number): Svg =>
  place(
    x,
    y,
    {},
    raised(box(-62, -68, 124, 136, 20), "sky", 7),
    fill(eightStar(0, 0, 34), "#ffe0a0"),
    fill(oval(0, 0, 12), "#3f8fd0"),
  );
const open = (x: number, y: number): Svg =>
  group(
    {},
    goal(x, y, 80),
    place(
      x,
      y,
      {},
      raised(box(-62, -68, 124, 136, 20), "ivory", 7),
      fill("M-12-34L-18-50L-7-43L0-54L7-43L18-50L12-34z", "#d3324a"),
      bead(0, 4, 40, "ruby"),
      fill(oval(12, 10, 17, 20), "#ffe6c8"),
      fill(
        [oval(7, 2, 5), oval(18, 4, 5), oval(12, 13, 5), oval(6, 22, 5), oval(18, 21, 5)].join(""),
        "#c2203c",
      ),
    ),
  );

export default lesson("memorymatch", {
  // Two open cards show the same pomegranate: a pair. The others still lie face down.
  learn: group(
    {},
    closed(138, 98),
    open(286, 98),
    closed(434, 98),
    closed(582, 98),
    closed(138, 258),
    closed(286, 258),
    closed(434, 258),
    open(582, 258),
  ),
});
