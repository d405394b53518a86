import { group, place } from "../../../kit/svg";
import { card, spent } from "./hand";
import { lesson, verdict, way } from "./lesson";

export default lesson("haftkhabis", {
  // The seven of hearts lies open on the right: another heart fits, and so does another seven.
  learn: group(
    {},
    place(600, 172, { scale: 1.36 }, card("hearts", 7)),
    way([412, 160], [500, 160]),
    place(344, 152, { scale: 1.16 }, card("hearts", 4)),
    verdict(344, 272, true),
    place(218, 152, { scale: 1.16 }, card("spades", 7)),
    verdict(218, 272, true),
    place(94, 168, { scale: 1.08 }, spent(card("clubs", 9))),
    verdict(94, 282, false),
  ),
});
