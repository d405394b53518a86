import { stroke } from "../../../kit/paint";
import { group, place } from "../../../kit/svg";
import { card } from "./hand";
import { goal, lesson, way } from "./lesson";

const plus = (x: number) => stroke(`M${x - 13} 180H${x + 13}M${x} 167V193`, "#ffe29a", 9);

export default lesson("chaharbarg", {
  // A four from the hand takes a five and a two from the table: together they make eleven.
  learn: group(
    {},
    place(134, 180, { scale: 1.24 }, card("clubs", 4)),
    plus(238),
    goal(350, 180, 88),
    place(350, 180, { scale: 1.14 }, card("hearts", 5)),
    plus(450),
    goal(556, 180, 88),
    place(556, 180, { scale: 1.14 }, card("spades", 2)),
    way([150, 84], [346, 72], -26),
  ),
});
