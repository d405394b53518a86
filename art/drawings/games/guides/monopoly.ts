import { flatPawn, raised } from "../../../kit/flat";
import { box } from "../../../kit/outline";
import { fill } from "../../../kit/paint";
import type { ToneName } from "../../../kit/palette";
import { group, place, type Svg } from "../../../kit/svg";
import { goal, lesson, way } from "./lesson";

const deed = (x: number, y: number, owner: ToneName): Svg =>
  place(
    x,
    y,
    {},
    raised(box(-62, -88, 124, 176, 14), "ivory", 7),
    fill(box(-52, -78, 104, 42, 8), "#f2a93b"),
    fill("M-22-42V-56L0-70L22-56V-42z", "#fff3da"),
    fill(box(-42, -20, 84, 9, 4) + box(-42, -2, 60, 9, 4), "#c9a873"),
    place(0, 74, { scale: 0.52 }, flatPawn(owner)),
  );

export default lesson("monopoly", {
  // Red already owns two deeds of a district; with the third, from blue, the district is complete.
  learn: group(
    {},
    deed(110, 180, "ruby"),
    deed(252, 180, "ruby"),
    goal(394, 180, 74),
    way([532, 180], [420, 180]),
    deed(606, 180, "sky"),
  ),
});
