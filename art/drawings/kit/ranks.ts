/** Titles, tiers and places. */
import { lifted, polish, sculpt } from "../../kit/light";
import { oval, ring, star } from "../../kit/outline";
import { fill, skin, stroke } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { peak } from "../../kit/peak";
import { gem, goldStar } from "../../kit/pieces";
import { group, place, type Svg } from "../../kit/svg";
import { banner } from "../../kit/tools";
import { crown, laurel, medal, shield } from "../../kit/treasure";
import { smallPictures } from "./set";

/**
 * Builds emblems from a few shared parts and exports three sets of pictures joined into one array.
 * Drawings made once, such as this bow, are placed at their final size and angle in the export
 * below, while small functions vary a part by tone or count. Within a group the order is the paint
 * order: here the arrow comes after the limb and grip, so it lies across them.
 */
const bow = group(
  {},
  stroke("M-38-72L-38 72", "#ffe9b0", 4),
  sculpt(5, stroke("M-38-74C-8-66 44-44 44 0C44 44-8 66-38 74", skin("walnut"), 15)),
  polish(4, stroke("M43-16Q45 0 43 16", skin("brass"), 18)),
  sculpt(3, stroke("M-66 0H62M-66 1H62", "#e2b27c", 8)),
  polish(4, fill("M56-18L90 0L56 18L64 0z", skin("brass"))),
  sculpt(3, fill("M-80-16H-56L-42 0L-56 16H-80L-66 0z", skin("ruby"))),
);
/**
 * The even-odd rule keeps the band between radius 56 and 38 hollow, so the ivory disc shows
 * through inside it. The arrow's shaft starts at -8,8, the centre shared by the circles; move them
 * together.
 */
const target = group(
  {},
  sculpt(6, fill(oval(-8, 8, 72), skin("ivory"))),
  fill(ring(-8, 8, 56, 38), toneOf("ruby").base, { "fill-rule": "evenodd" }),
  fill(oval(-8, 8, 20), toneOf("ruby").base),
  lifted(
    4,
    sculpt(
      4,
      stroke("M-8 8L56-56", skin("oak"), 10),
      fill("M50-76L56-56L76-50L92-66L72-72L66-92z", skin("sky")),
    ),
  ),
);

/**
 * Draws the left wing, whose inner edge is a straight line at x -36. The tiers paint their shield
 * after the wings, so it goes on top.
 */
const wing = (colour: ToneName) =>
  sculpt(
    5,
    fill(
      "M-36-30C-60-52-84-52-96-46C-92-30-84-22-76-18C-84-16-90-16-92-14C-86 0-78 6-68 8C-74 12-78 12-80 14C-70 30-50 34-36 22z",
      skin(colour),
    ),
  );
/**
 * Mirrors the one left wing about x 0, so a change to its path shows on both sides.
 */
const wings = (colour: ToneName): Svg =>
  group({}, wing(colour), place(0, 0, { flip: true }, wing(colour)));
/**
 * Stacks the chevrons downwards in steps of 22: the first peaks at y -22, the second at 0. The
 * stack grows down from a fixed top, which is why the silver tier moves its pair up by 8.
 */
const chevrons = (count: number, paint: string) =>
  sculpt(
    3,
    ...Array.from({ length: count }, (_, i) =>
      stroke(`M-24 ${i * 22 - 6}L0 ${i * 22 - 22}L24 ${i * 22 - 6}`, paint, 11),
    ),
  );

/**
 * The star takes the same metal as the medal, so the podium places differ by two tones alone.
 */
const prize = (metal: ToneName, ribbon: ToneName) =>
  medal(metal, ribbon, place(0, 0, { scale: 0.5 }, goldStar(metal)));

/**
 * The prefixes keep files apart, since gold, silver and bronze occur both as tiers and as podium
 * places. Scales multiply when nested: the gem in `legend` ends at 0.84 × 0.8 × 0.9, about 0.6.
 */
export default [
  ...smallPictures(
    { group: "honor", file: (name) => `honor-${name}` },
    {
      arash: group(
        {},
        place(0, 2, { scale: 1.16 }, laurel("amber")),
        lifted(4, place(0, 0, { scale: 0.82, turn: -30 }, bow)),
      ),
      archer: target,
      summiteer: group(
        {},
        place(0, 2, { scale: 1.16 }, laurel("leaf")),
        lifted(4, place(0, 14, { scale: 0.66 }, peak("sky"))),
        place(15, -36, { scale: 0.38 }, banner("ruby")),
      ),
    },
  ),
  ...smallPictures(
    { group: "tier", file: (name) => `tier-${name}` },
    {
      bronze: shield("copper", "copper", chevrons(1, toneOf("copper").light)),
      silver: shield("steel", "steel", place(0, -8, {}, chevrons(2, "#ffffff"))),
      gold: shield("amber", "brass", place(0, 0, { scale: 0.76 }, goldStar())),
      diamond: group(
        {},
        wings("steel"),
        shield("night", "sky", place(0, 0, { scale: 0.74 }, gem("sky"))),
      ),
      master: group(
        {},
        wings("brass"),
        place(
          0,
          8,
          { scale: 0.9 },
          shield("plum", "brass", place(0, 8, { scale: 0.7 }, goldStar())),
        ),
        lifted(3, place(0, -58, { scale: 0.52 }, crown())),
      ),
      legend: place(
        0,
        5,
        { scale: 0.9 },
        polish(4, fill(star(0, 0, 92, 62, 12, 4), skin("brass"))),
        place(
          0,
          6,
          { scale: 0.8 },
          shield("ruby", "ivory", place(0, 6, { scale: 0.84 }, gem("amber"))),
        ),
        lifted(3, place(0, -56, { scale: 0.62 }, crown("brass", "sky"))),
      ),
    },
  ),
  ...smallPictures(
    { group: "podium", file: (name) => `podium-${name}` },
    {
      gold: prize("brass", "ruby"),
      silver: prize("steel", "sky"),
      bronze: prize("copper", "jade"),
    },
  ),
];
