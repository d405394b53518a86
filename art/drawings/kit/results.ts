/** Results of matches. */
import { bust } from "../../kit/bust";
import { lifted, sculpt } from "../../kit/light";
import { turningArrow } from "../../kit/marks";
import { oval, ring } from "../../kit/outline";
import { fill, linear, radial, skin } from "../../kit/paint";
import { die, goldStar, pawn } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { spark } from "../../kit/tools";
import { cup, laurel, medal } from "../../kit/treasure";
import { smallPictures } from "./set";

/**
 * Draws the pictures shown around the end of a match and while watching one, and exports them as a
 * single array. The two drawings with the most parts are built first as constants, and the others
 * are composed inside the export. Here the lenses go over the brass rims, and both highlights sit
 * 10 left of and 11 above their lens centre, so the light seems to come from one side.
 */
const binoculars = group(
  {},
  sculpt(5, fill("M-16-20H16V16H-16z", skin("steel"))),
  sculpt(8, fill("M-62-66H-22L-12 40H-84zM62-66H22L12 40H84z", skin("copper"))),
  sculpt(5, fill(ring(-46, 40, 40, 0), skin("brass")), fill(ring(46, 40, 40, 0), skin("brass"))),
  fill(
    oval(-46, 40, 29) + oval(46, 40, 29),
    radial(["#c8f0ff", "#3f8fd0", "#1b2a66"], 0.36, 0.3, 0.8),
  ),
  fill(oval(-56, 29, 9, 6) + oval(36, 29, 9, 6), "#fff", { opacity: 0.85 }),
);

/**
 * Paint order gives the depth: the middle player covers the two at the sides, the table covers the
 * players' lower parts, and the pawns and die come last to lie on the cloth.
 */
const club = group(
  {},
  place(-46, -16, { scale: 0.58 }, bust({ hair: "scarf", hairColour: "rose", clothes: "plum" })),
  place(
    46,
    -16,
    { scale: 0.58 },
    bust({ hair: "short", clothes: "amber", skin: "tan", mood: "laugh" }),
  ),
  place(0, -30, { scale: 0.6 }, bust({ hair: "curly", clothes: "sky", hairColour: "brown" })),
  lifted(5, sculpt(7, fill(oval(0, 42, 86, 36), linear(["#f3cd93", "#a8683c"], 60)))),
  fill(oval(0, 39, 62, 23), linear(["#3fae80", "#0f5a48"], 60)),
  place(-22, 46, { scale: 0.36 }, pawn("ruby")),
  place(26, 50, { scale: 0.36 }, pawn("amber")),
  place(2, 36, { scale: 0.22 }, die([5, 3])),
);

/**
 * Size applies to a whole call of `smallPictures`, so the club table needs its own call to get 384
 * pixels instead of 256. It stays in the group `result` but has no file prefix. In `draw`, the
 * pawns share one height and scale, so neither side stands out.
 */
export default [
  ...smallPictures(
    { group: "result", file: (name) => `result-${name}` },
    {
      win: group(
        {},
        place(0, 4, { scale: 1.16 }, laurel("leaf")),
        lifted(5, place(0, 0, { scale: 0.76 }, cup())),
        spark(-64, -66, 16),
        spark(66, -62, 13),
      ),
      retry: group(
        {},
        turningArrow("sky", 22),
        lifted(4, place(0, 2, { scale: 0.56 }, die([6, 4]))),
      ),
      draw: group(
        {},
        place(0, 4, { scale: 1.16 }, laurel("jade")),
        lifted(4, place(-30, 52, { scale: 0.98 }, pawn("ruby"))),
        lifted(4, place(30, 52, { scale: 0.98 }, pawn("sky"))),
      ),
      placing: medal("brass", "ruby", place(0, 0, { scale: 0.5 }, goldStar())),
      spectate: binoculars,
    },
  ),
  ...smallPictures({ group: "result", size: 384 }, { "club-table": club }),
];
