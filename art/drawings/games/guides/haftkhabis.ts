import { group, place } from "../../../kit/svg";
import { card, spent } from "./hand";
import { arrow, lesson, verdict } from "./lesson";

export default lesson("haftkhabis", {
  // The nine of hearts is the open card on the right. Another heart can follow, and so can another
  // nine. None of the three has a special effect on the next player.
  learn: group(
    {},
    place(600, 172, { scale: 1.36 }, card("hearts", 9)),
    arrow([412, 160], [500, 160]),
    place(344, 152, { scale: 1.16 }, card("hearts", 4)),
    verdict(344, 272, true),
    place(218, 152, { scale: 1.16 }, card("spades", 9)),
    verdict(218, 272, true),
    place(94, 168, { scale: 1.08 }, spent(card("clubs", 5))),
    verdict(94, 282, false),
  ),
});
