/** Topics of support requests, and ways to share an invitation. */
import { bust } from "../../kit/bust";
import { headset } from "../../kit/devices";
import { glint, lifted, sculpt } from "../../kit/light";
import { sealed, turningArrow } from "../../kit/marks";
import { box, oval, polygon } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { book, dots, PAPER, sheet, speech } from "../../kit/papers";
import { coin, die, goldStar, pawn } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { bulb, padlock } from "../../kit/tools";
import { smallPictures } from "./set";

/**
 * Draws the topics of support requests and the ways to share, and exports them as two sets in one
 * array. Drawings with many strokes are constants, while the rest place kit objects together in
 * the export. In this one the legs and feelers are painted first so that the body hides their
 * inner ends, and the dark line and spots go on top of the red shell.
 */
const ladybird = group(
  {},
  stroke("M-58-10L-80-22M-62 16H-86M-56 40L-76 56M58-10L80-22M62 16H86M56 40L76 56", "#5b6488", 9),
  stroke("M-14-56L-28-80M14-56L28-80", "#5b6488", 7),
  sculpt(8, fill(oval(0, -40, 34, 26), skin("ebony"))),
  sculpt(11, fill(oval(0, 14, 60, 62), linear(["#ff9a90", "#d3324a"], 60))),
  stroke("M0-42V74", "#4a1020", 6),
  fill(oval(-28, -8, 12) + oval(28, -8, 12) + oval(-30, 34, 13) + oval(30, 34, 13), "#2b1024"),
  fill(oval(-13, -48, 5) + oval(13, -48, 5), "#fff"),
  glint(-26, -26, 13, 7),
);

/**
 * The exclamation mark spans y -28 to 54, so its middle at 13 lies below the triangle's own middle
 * at -6. That puts it in the wider part, close to the triangle's centre of gravity at about 19.
 */
const warning = group(
  {},
  sculpt(
    8,
    fill(
      polygon(
        [
          [0, -82],
          [88, 70],
          [-88, 70],
        ],
        24,
      ),
      skin("amber"),
    ),
  ),
  sculpt(3, fill("M-11-28H11L7 24H-7z", "#6e2a14"), fill(oval(0, 44, 10), "#6e2a14")),
);

/**
 * The lower edge zigzags between y 60 and 72 like torn paper. The lines of text end at x 34, but
 * the third starts at -6 instead of -34 and is 40 wide instead of 68, which leaves room for the
 * coin at the lower left.
 */
const receipt = group(
  {},
  sculpt(5, fill("M-50-76H50V72L33 60L17 72L0 60L-17 72L-33 60L-50 72z", PAPER)),
  ...[-50, -24, 2].map((y, i) =>
    fill(box(i === 2 ? -6 : -34, y, i === 2 ? 40 : 68, 10, 5), "#8fa6d8"),
  ),
  lifted(4, place(-38, 38, { scale: 0.72 }, coin())),
);

/**
 * The support topics get a file prefix because plain names such as `payment` also occur among the
 * toasts; the share set uses its keys unchanged. In `instagram`, the rounded square and the circle
 * are joined into one path, so one stroke of width 12 draws both. In `telegram`, the blue-grey
 * fold is painted before the white shape that partly covers it.
 */
export default [
  ...smallPictures(
    { group: "support", file: (name) => `support-${name}` },
    {
      feedback: speech("jade", false, place(0, 0, { scale: 0.68 }, goldStar())),
      "game-request": sealed(place(-10, -4, { scale: 1.28 }, die([5, 4])), "plus"),
      bug: ladybird,
      report: warning,
      account: group(
        {},
        place(-22, 74, { scale: 1.36 }, pawn("sky")),
        lifted(4, place(46, 36, { scale: 0.56 }, padlock())),
      ),
      faq: group(
        {},
        place(0, 26, { scale: 0.92 }, book("sky")),
        lifted(4, place(0, -26, { scale: 0.6 }, bulb())),
      ),
      history: group(
        {},
        place(-14, -4, { scale: 0.96 }, sheet()),
        lifted(4, place(44, 42, { scale: 0.56 }, turningArrow("jade", 27))),
      ),
      payment: receipt,
      gameplay: group(
        {},
        place(-34, 66, { scale: 1.16 }, pawn("ruby")),
        lifted(4, place(34, 32, { scale: 0.84 }, die([3, 5]))),
      ),
      desk: group(
        {},
        place(
          0,
          4,
          { scale: 1.02 },
          bust({ hair: "bob", hairColour: "brown", clothes: "jade", skin: "olive" }),
        ),
        place(0, -8, { scale: 0.72 }, headset("amber")),
      ),
    },
  ),
  ...smallPictures(
    { group: "share" },
    {
      instagram: group(
        {},
        sculpt(
          7,
          fill(box(-74, -74, 148, 148, 42), linear(["#8a4fd0", "#e0447a", "#ffb84a"], 115)),
        ),
        sculpt(3, stroke(`${box(-45, -45, 90, 90, 26)}${oval(0, 0, 22)}`, "#fffaf0", 12)),
        fill(oval(27, -27, 6.5), "#fffaf0"),
      ),
      telegram: group(
        {},
        sculpt(8, fill(oval(0, 0, 76), linear(["#7fd4ff", "#2a8fd8"], 60))),
        fill("M-24 12L-16 44L2 26z", "#b9d8f0"),
        sculpt(3, fill("M48-38L-48 0L-22 11L30-24L-12 16L26 42z", "#fffaf0")),
      ),
      whatsapp: group(
        {},
        sculpt(8, fill("M-72 76L-60 38A74 74 0 1 1-34 64z", linear(["#8cf0a0", "#2bb35a"], 60))),
        sculpt(
          3,
          fill(
            "M-30-38C-22-46-14-42-11-32C-8-22-14-18-16-13C-10 0 0 10 13 16C18 14 22 8 32 11C42 14 46 22 38 30C26 42 2 34-16 16C-34-2-42-26-30-38z",
            "#fffaf0",
          ),
        ),
      ),
      sms: speech("amber", true, dots()),
    },
  ),
];
