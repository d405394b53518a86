import { stroke } from "../../../kit/paint";
import { group, place } from "../../../kit/svg";
import { card } from "./hand";
import { arrow, goal, lesson } from "./lesson";

const plus = (x: number) => stroke(`M${x - 13} 180H${x + 13}M${x} 167V193`, "#ffe29a", 9);

export default lesson("chaharbarg", {
  // From right to left: a four from the hand captures a five and a two from the table, eleven in
  // total.
  learn: group(
    {},
    place(586, 180, { scale: 1.24 }, card("clubs", 4)),
    plus(482),
    goal(370, 180, 88),
    place(370, 180, { scale: 1.14 }, card("hearts", 5)),
    plus(270),
    goal(164, 180, 88),
    place(164, 180, { scale: 1.14 }, card("spades", 2)),
    arrow([570, 80], [374, 72], 26),
  ),
});
