import { group } from "../../../kit/svg";
import { face } from "./dice";
import { goal, lesson, verdict, way } from "./lesson";

const held = (x: number) => group({}, goal(x, 130, 66), face(x, 130, 96, 5), verdict(x, 230, true));

export default lesson("dicescore", {
  // Of five dice three fives are held; the other two are thrown again.
  learn: group(
    {},
    held(108),
    held(246),
    held(384),
    face(514, 146, 84, 2, "stone"),
    face(632, 146, 84, 3, "stone"),
    way([480, 236], [664, 236], -34),
  ),
});
