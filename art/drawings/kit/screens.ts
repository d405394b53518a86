/** Pictures at the top of screens, or in the place of missing content. */

import { bust } from "../../kit/bust";
import { cardBack } from "../../kit/cards";
import { lifted, polish, sculpt } from "../../kit/light";
import { turningArrow } from "../../kit/marks";
import { box, line, oval } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { calendar, dots, PAPER, speech } from "../../kit/papers";
import { die, gem, goldStar, pawn } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { bell, cog, magnifier, megaphone } from "../../kit/tools";
import { cup, shield } from "../../kit/treasure";
import { smallPictures } from "./set";

/**
 * Composes one drawing for each screen or empty state and turns them into pictures of the group
 * `screen`. Four drawings are built beforehand as constants and enter the record under other
 * names: this one as `chat`, the bag as `inventory`, the list as `missions` and the cable as
 * `connection`. The rest are put together in place, or are a kit object used as it is. Paint order
 * decides what lies in front; here the amber bubble is lifted over the jade one, and its
 * three-part scale, shift and lift can be changed without touching the kit.
 */
const talk = group(
  {},
  place(22, -24, { scale: 0.82 }, speech("jade", true)),
  lifted(5, place(-18, 16, { scale: 0.86 }, speech("amber", false, dots()))),
);

/** An open bag with prizes. */
const bag = group(
  {},
  place(-30, -38, { scale: 0.62, turn: -12 }, gem("jade")),
  place(34, -40, { scale: 0.6, turn: 10 }, goldStar()),
  polish(4, stroke("M-30-22C-30-66 30-66 30-22", skin("brass"), 11)),
  sculpt(9, fill("M-66-26H66L76 58Q78 76 58 76H-58Q-78 76-76 58z", skin("copper"))),
  sculpt(4, fill(box(-20, 2, 40, 40, 10), skin("brass"))),
);

/** A list of goals, one of them reached. */
const list = group(
  {},
  sculpt(6, fill(box(-62, -66, 124, 144, 18), skin("walnut"))),
  fill(box(-48, -50, 96, 116, 8), PAPER),
  polish(4, fill(box(-28, -80, 56, 28, 10), skin("brass"))),
  ...[-28, 8, 44].map((y, i) =>
    group(
      {},
      fill(oval(28, y, 12), i ? "#d8c298" : "#2aa581"),
      i ? "" : stroke(`M22 ${y}l4 5l8-9`, "#fff", 5),
      fill(box(i === 1 ? -24 : -36, y - 5, i === 1 ? 32 : 44, 10, 5), "#8fa6d8"),
    ),
  ),
);

/**
 * The two wires mirror each other through the centre, and are painted first so that the housings
 * hide their ends: the left wire stops at x -48, inside the housing that spans -58 to -16. The
 * brass pins start at x -20, overlapping that housing by 4, and end at 0. The other housing begins
 * at 18, which leaves a visible gap between the halves, with the three short yellow strokes above
 * it. Moving one half means moving its wire as well.
 */
const cable = group(
  {},
  sculpt(
    5,
    stroke(
      line(
        [
          [-88, 40],
          [-66, 10],
          [-48, 0],
        ],
        0.9,
      ),
      skin("stone"),
      13,
    ),
    stroke(
      line(
        [
          [88, -40],
          [66, -10],
          [48, 0],
        ],
        0.9,
      ),
      skin("stone"),
      13,
    ),
  ),
  sculpt(6, fill(box(-58, -30, 42, 60, 13), skin("sky"))),
  polish(3, fill(box(-20, -18, 20, 10, 4) + box(-20, 8, 20, 10, 4), skin("brass"))),
  sculpt(6, fill(box(18, -30, 42, 60, 13), skin("amber"))),
  stroke("M4-44L8-64M18-46L32-62M-8-46L-18-62", "#ffe29a", 7),
);

/**
 * Without a `file` function the key is also the file name, so renaming a key changes both the
 * picture's name and its address. In `invitation` the card is painted before the envelope, whose
 * V-shaped top edge dips to y 34 and hides the card's lower corners; the seal at 0,36 covers the
 * tip of that V. `party` paints the middle person first, so the two at the sides stand in front.
 * In `notifications` the red dot follows the bell for the same reason.
 */
export default smallPictures(
  { group: "screen" },
  {
    chat: talk,
    "send-message": group(
      {},
      sculpt(9, fill(oval(0, 0, 76), skin("jade"))),
      sculpt(4, fill("M-44-40L52 0L-44 40L-32 6L12 0L-32-6z", PAPER)),
    ),
    friends: group(
      {},
      place(
        34,
        6,
        { scale: 0.78 },
        bust({ hair: "scarf", hairColour: "amber", clothes: "plum", skin: "olive" }),
      ),
      lifted(
        4,
        place(
          -30,
          18,
          { scale: 0.84 },
          bust({ hair: "curly", clothes: "jade", mood: "laugh", skin: "tan" }),
        ),
      ),
    ),
    invitation: group(
      {},
      sculpt(4, fill(box(-52, -76, 104, 96, 10), linear(["#fff3c0", "#f6c76a"], 60))),
      place(0, -34, { scale: 0.5 }, goldStar("ruby")),
      sculpt(5, fill("M-78-16L0 34L78-16V60Q78 74 64 74H-64Q-78 74-78 60z", PAPER)),
      stroke("M-68 66L-18 26M68 66L18 26", "#c9a873", 4, { opacity: 0.7 }),
      sculpt(4, fill(oval(0, 36, 17), skin("ruby"))),
    ),
    notifications: group(
      {},
      place(0, 4, {}, bell()),
      lifted(3, sculpt(5, fill(oval(46, -46, 23), skin("ruby")))),
    ),
    alliance: group({}, shield("plum", "brass", place(0, 0, { scale: 0.74 }, goldStar()))),
    search: magnifier(),
    "empty-blocked": group(
      {},
      shield(
        "jade",
        "ivory",
        place(0, 4, { scale: 0.8 }, sculpt(4, stroke("M-30 2L-8 24L32-22", PAPER, 17))),
      ),
    ),
    games: group(
      {},
      place(-36, -22, { scale: 0.62, turn: -16 }, cardBack("plum")),
      place(42, 40, { scale: 1.08 }, pawn("ruby")),
      lifted(4, place(-24, 40, { scale: 0.82 }, die([5, 6]))),
    ),
    trophy: cup(),
    events: calendar(place(0, 2, { scale: 0.72 }, goldStar())),
    inventory: bag,
    missions: list,
    connection: cable,
    party: group(
      {},
      place(
        0,
        -26,
        { scale: 0.6 },
        bust({ hair: "bun", clothes: "rose", skin: "fair", hairColour: "chestnut" }),
      ),
      lifted(
        3,
        place(-46, 16, { scale: 0.66 }, bust({ hair: "short", clothes: "sky", skin: "olive" })),
      ),
      lifted(
        3,
        place(
          46,
          16,
          { scale: 0.66 },
          bust({ hair: "cap", hairColour: "ruby", clothes: "amber", skin: "tan", mood: "laugh" }),
        ),
      ),
    ),
    maintenance: group(
      {},
      place(-24, -18, { scale: 0.82 }, cog("brass")),
      lifted(4, place(46, 44, { scale: 0.52, turn: 20 }, cog("sky"))),
    ),
    "try-again": group({}, turningArrow("amber"), place(0, 2, { scale: 0.42 }, die([6, 5]))),
    news: megaphone(),
  },
);
