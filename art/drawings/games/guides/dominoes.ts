import { group } from "../../../kit/svg";
import { bone } from "./dice";
import { goal, lesson, way } from "./lesson";

export default lesson("dominoes", {
  // The row ends with a two, so a tile with a two may join it there.
  learn: group(
    {},
    bone(110, 218, 6, 4),
    bone(256, 218, 4, 1),
    bone(402, 218, 1, 2),
    goal(548, 218, 62),
    way([548, 116], [548, 172]),
    bone(548, 78, 2, 5),
  ),
});
