/** Benefits of playing together and of alliances, and the roles in an alliance. */
import { bust } from "../../kit/bust";
import { cardBack, fan } from "../../kit/cards";
import { phone } from "../../kit/devices";
import { lantern, scales } from "../../kit/household";
import { lifted, sculpt } from "../../kit/light";
import { box } from "../../kit/outline";
import { fill, linear, skin } from "../../kit/paint";
import { dots, speech } from "../../kit/papers";
import { peak } from "../../kit/peak";
import { goldStar, pawn } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { crown, laurel, shield } from "../../kit/treasure";
import { smallPictures } from "./set";

/**
 * Only the outline, drawn around 0,0 and about 50 by 80. It gets its colour where it is put on the
 * phone, so the paint can change without touching the shape.
 */
const bolt = "M10-40L-24 8H-2L-10 40L26-10H4L14-40z";

/**
 * Two sets joined into one list. The keys of the first already carry their full names, such as
 * benefit-chat, while the second adds the prefix itself: fair becomes benefit-fair. A key chat in
 * the second set would therefore get a name that the first already uses. Within a picture, later
 * parts lie in front, which is why the fan of cards follows the two busts. Nested scales multiply:
 * a bust in together is drawn at 0.87 × 0.74, about 0.64, so the outer scale resizes the whole
 * scene without changing its layout.
 */
export default [
  ...smallPictures(
    { group: "alliance" },
    {
      "benefit-ascent": group(
        {},
        place(0, 8, {}, peak("jade")),
        lifted(3, place(-40, 46, { scale: 0.5 }, pawn("ruby"))),
        lifted(3, place(0, 62, { scale: 0.56 }, pawn("amber"))),
        lifted(3, place(40, 46, { scale: 0.5 }, pawn("sky"))),
      ),
      "benefit-chat": group(
        {},
        place(
          24,
          -28,
          { scale: 0.78 },
          speech("plum", true, place(0, 0, { scale: 0.5 }, goldStar())),
        ),
        lifted(5, place(-20, 20, { scale: 0.82 }, speech("sky", false, dots()))),
      ),
      "benefit-identity": group(
        {},
        sculpt(4, fill(box(-74, -78, 148, 15, 7), skin("oak"))),
        sculpt(6, fill("M-54-66H54V46L0 80L-54 46z", skin("plum"))),
        lifted(3, place(0, -8, { scale: 0.74 }, goldStar())),
      ),
      "role-leader": crown(),
      "role-co-leader": group(
        {},
        place(0, 2, { scale: 1.14 }, laurel("jade")),
        lifted(3, place(0, 0, { scale: 0.92 }, goldStar("steel"))),
      ),
      "role-elder": lantern(),
      "role-member": shield("sky", "ivory", place(0, 36, { scale: 0.66 }, pawn("ivory"))),
    },
  ),
  ...smallPictures(
    { group: "benefit", file: (name) => `benefit-${name}` },
    {
      together: place(
        0,
        -6,
        { scale: 0.87 },
        place(
          -36,
          -14,
          { scale: 0.74 },
          bust({ hair: "bob", hairColour: "chestnut", clothes: "rose", skin: "fair" }),
        ),
        place(
          38,
          -14,
          { scale: 0.74 },
          bust({ hair: "short", clothes: "jade", skin: "tan", mood: "laugh" }),
        ),
        lifted(
          4,
          place(
            0,
            62,
            { scale: 0.42 },
            fan([cardBack("ruby"), cardBack("night"), cardBack("ruby")], 26, 150),
          ),
        ),
      ),
      ready: phone(lifted(3, sculpt(4, fill(bolt, linear(["#fff0a8", "#f2a93b"], 80))))),
      fair: scales(),
    },
  ),
];
