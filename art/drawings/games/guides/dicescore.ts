import { group } from "../../../kit/svg";
import { face } from "./dice";
import { arrow, goal, lesson, verdict } from "./lesson";

const held = (x: number) => group({}, goal(x, 130, 66), face(x, 130, 96, 5), verdict(x, 230, true));

export default lesson("dicescore", {
  // The three fives on the right are kept; the other two dice are thrown again.
  learn: group(
    {},
    held(612),
    held(474),
    held(336),
    face(206, 146, 84, 2),
    face(88, 146, 84, 3),
    arrow([240, 236], [56, 236], 34),
  ),
});
