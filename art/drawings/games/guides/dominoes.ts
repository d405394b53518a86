import { box } from "../../../kit/outline";
import { fill, radial, stroke } from "../../../kit/paint";
import { group } from "../../../kit/svg";
import { bone } from "./dice";
import { arrow, goal, lesson } from "./lesson";

export default lesson("dominoes", {
  // The row ends with a two, so a tile with a two can be added.
  learn: group(
    {},
    // The tablecloth.
    fill(box(16, 14, 688, 330, 30), radial(["#3a9070", "#1f5f4a", "#143f35"], 0.35, 0.25, 0.9)),
    stroke(box(16, 14, 688, 330, 30), "#d7b978", 3, { opacity: 0.7 }),
    bone(110, 218, 6, 4),
    bone(256, 218, 4, 1),
    bone(402, 218, 1, 2),
    goal(548, 218, 62),
    arrow([548, 116], [548, 172]),
    bone(548, 78, 2, 5),
  ),
});
