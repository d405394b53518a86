import { group, place } from "../../../kit/svg";
import { card, spent } from "./hand";
import { lesson, verdict, way } from "./lesson";

export default lesson("haftkhabis", {
  // The seven of hearts lies open: another heart fits, and so does another seven.
  learn: group(
    {},
    place(130, 172, { scale: 1.3 }, card("hearts", 7)),
    way([318, 160], [228, 160]),
    place(386, 152, { scale: 1.1 }, card("hearts", 4)),
    verdict(386, 268, true),
    place(506, 152, { scale: 1.1 }, card("spades", 7)),
    verdict(506, 268, true),
    place(626, 168, { scale: 1.02 }, spent(card("clubs", 9))),
    verdict(626, 278, false),
  ),
});
