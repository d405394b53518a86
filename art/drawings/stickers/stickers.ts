/** Stickers: scenes with a pale paper edge. */
import { flame } from "../../kit/household";
import { lifted, polish, sculpt } from "../../kit/light";
import { turningArrow } from "../../kit/marks";
import { box, oval, star } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { dots, speech } from "../../kit/papers";
import { die, goldStar } from "../../kit/pieces";
import { tea } from "../../kit/scenery";
import { define, el, group, place, type Svg, svgDocument } from "../../kit/svg";
import { stopwatch } from "../../kit/tools";
import { crown, cup } from "../../kit/treasure";
import type { Picture } from "../../render/picture";
import { farawayHeads } from "../avatars/faraway";
import { forestHeads } from "../avatars/forest";
import { stickerPacks } from "./packs";

/**
 * Side of the square view in drawing units. Drawings are centred on 0,0 and shrunk to 0.92 on
 * export, so about 130 units are visible in each direction from the centre, and the pale edge has
 * to fit in there as well.
 */
const VIEW = 240;

/** Adds the pale edge around the drawing. */
const cut = define(
  "filter",
  {
    x: "-25%",
    y: "-25%",
    width: "150%",
    height: "150%",
    "color-interpolation-filters": "sRGB",
  },
  el("feMorphology", { in: "SourceAlpha", operator: "dilate", radius: 5, result: "wide" }) +
    el("feGaussianBlur", { in: "wide", stdDeviation: 1.4, result: "wide" }) +
    el(
      "feComponentTransfer",
      { in: "wide", result: "wide" },
      el("feFuncA", { type: "linear", slope: 5, intercept: -2 }),
    ) +
    el("feFlood", { "flood-color": "#fffaf0" }) +
    el("feComposite", { in2: "wide", operator: "in", result: "paper" }) +
    el(
      "feMerge",
      {},
      el("feMergeNode", { in: "paper" }),
      el("feMergeNode", { in: "SourceGraphic" }),
    ),
);

/**
 * `x` and `y` are the middle of the heart, which is 72 wide and 68 high before scaling. A scale of
 * 0.56 therefore gives about 40 by 38.
 */
const heart = (x: number, y: number, scale: number, turn = 0): Svg =>
  place(
    x,
    y,
    { scale, turn },
    sculpt(
      6,
      fill(
        "M0 34C-14 20-36 6-36-12C-36-26-26-34-16-34C-8-34-3-30 0-24C3-30 8-34 16-34C26-34 36-26 36-12C36 6 14 20 0 34z",
        skin("ruby"),
      ),
    ),
  );
/**
 * The tip points up, 22 above the given point, and the round end reaches 24 below it. At scale 1.3
 * the drop is about 60 high.
 */
const drop = (x: number, y: number, scale = 1): Svg =>
  place(
    x,
    y,
    { scale },
    sculpt(4, fill("M0-22C8-6 14 2 14 10A14 14 0 0 1-14 10C-14 2-8-6 0-22z", skin("sky"))),
  );
/**
 * The arm hangs down from the given point to y 48, and the palm and three toes are painted over
 * its upper end in the same paint. The pink pads come last and use smaller radii, such as 4.6 on a
 * toe of 9, so that a rim of fur stays visible around them.
 */
const paw = (x: number, y: number, turn: number, paint: string): Svg =>
  place(
    x,
    y,
    { turn },
    sculpt(
      7,
      fill(box(-15, 0, 30, 48, 14), paint),
      fill(oval(0, -4, 27, 25), paint),
      fill(oval(-18, -24, 9) + oval(0, -31, 9.5) + oval(18, -24, 9), paint),
    ),
    fill(
      `${oval(0, 0, 13, 10)}${oval(-16, -22, 4.6)}${oval(0, -28, 5)}${oval(16, -22, 4.6)}`,
      "#f0a0a8",
    ),
  );
/** Laughing eyes, drawn over open ones. */
const beam = (apart: number, y: number, r: number, paint: string): Svg =>
  group(
    {},
    fill(oval(-apart, y, r, r * 1.2) + oval(apart, y, r, r * 1.2), paint),
    ...[-apart, apart].map((x) =>
      stroke(`M${x - r * 0.9} ${y + 5}Q${x} ${y - r * 1.3} ${x + r * 0.9} ${y + 5}`, "#2a1a2e", 6),
    ),
  );
/**
 * Closed eyes, drawn over open ones. Two ovals in the colour of the fur cover the eyes first, then
 * a sagging curve is drawn across each. This works only after the head has been painted, with the
 * same offset as the head, and with a `paint` that matches the face; otherwise the patches show.
 * The curve dips by half of its control point's distance: with `r` 13 that is 5.85 below `y`.
 */
const hide = (apart: number, y: number, r: number, paint: string): Svg =>
  group(
    {},
    fill(oval(-apart, y, r, r * 1.2) + oval(apart, y, r, r * 1.2), paint),
    stroke(
      `M${-apart - r * 0.8} ${y}Q${-apart} ${y + r * 0.9} ${-apart + r * 0.8} ${y}M${apart - r * 0.8} ${y}Q${apart} ${y + r * 0.9} ${apart + r * 0.8} ${y}`,
      "#2a1a2e",
      5,
    ),
  );

/**
 * Each drawing is centred on 0,0, and within a group later parts cover earlier ones. That order
 * matters where something is laid over a head: `beam` must follow the monkey, and the glasses must
 * follow the lion. In `animals/sleepy`, the head and `hide` are both moved by 0,10, so moving one
 * means moving the other.
 */
const drawings: Readonly<Record<string, Svg>> = {
  "animals/hello": group(
    {},
    place(-22, 4, {}, farawayHeads["panda-teal"]),
    paw(72, 22, 18, skin("ebony")),
    stroke("M104-32Q116-24 118-10M92-46Q110-46 118-40", "#f2a93b", 6),
  ),
  "animals/bravo": group(
    {},
    place(-14, -8, {}, forestHeads["fox-coral"]),
    lifted(4, place(66, 54, { scale: 0.6, turn: 12 }, cup())),
  ),
  "animals/laugh": group(
    {},
    farawayHeads["monkey-cobalt"],
    beam(27, -6, 14, "#fbd3ae"),
    drop(-66, 22, 1.1),
    drop(66, 22, 1.1),
  ),
  "animals/love": group(
    {},
    place(0, 12, {}, forestHeads["rabbit-lilac"]),
    heart(-70, -50, 0.72, -16),
    heart(74, -38, 0.9, 14),
    heart(66, 66, 0.56, 8),
  ),
  "animals/think": group(
    {},
    place(-14, 18, {}, forestHeads["owl-magenta"]),
    lifted(4, place(62, -70, { scale: 0.58 }, speech("ivory", false, dots("#453a8c")))),
  ),
  "animals/boss": group(
    {},
    place(0, 14, {}, farawayHeads["lion-indigo"]),
    place(0, -66, { scale: 0.84 }, crown()),
    polish(
      3,
      fill(
        "M-52 2H-4L-8 24Q-12 34-26 34Q-44 34-48 22zM52 2H4L8 24Q12 34 26 34Q44 34 48 22z",
        "#1d2340",
      ),
    ),
    stroke("M-6 6H6M-6 7H6", "#1d2340", 6),
    stroke("M-40 10L-28 10M14 10L26 10", "#fff", 4, { opacity: 0.6 }),
  ),
  "animals/oops": group(
    {},
    forestHeads["hamster-peach"],
    drop(66, -52, 1.3),
    fill(oval(0, 48, 10, 12), "#7a2236"),
  ),
  "animals/sleepy": group(
    {},
    place(0, 10, {}, farawayHeads["koala-lavender"]),
    place(0, 10, {}, hide(34, -2, 13, "#c0c9de")),
    polish(4, fill("M82-92A34 34 0 1 0 104-44A28 28 0 0 1 82-92z", skin("brass"))),
    fill(star(46, -86, 10, 4, 4, 1) + star(104, -100, 7, 3, 4, 1), "#f2a93b"),
  ),
  "table/sixes": group(
    {},
    place(-40, -18, { scale: 0.98, turn: -14 }, die([6, 5])),
    lifted(5, place(42, 26, { scale: 1.04, turn: 12 }, die([6, 4], "rose"))),
  ),
  "table/tea": place(0, 88, { scale: 1.6 }, tea(0, 0)),
  "table/fire": group(
    {},
    flame(),
    fill(oval(-18, 36, 6, 8) + oval(18, 36, 6, 8), "#5a1c12"),
    stroke("M-12 54Q0 64 12 54", "#5a1c12", 5),
  ),
  "table/hurry": group(
    {},
    place(0, 4, { scale: 1.1 }, stopwatch(0.86)),
    stroke(
      "M-92-30L-106-36M-94 4H-110M-92 36L-106 42M92-30L106-36M94 4H110M92 36L106 42",
      "#f2a93b",
      8,
    ),
  ),
  "table/surrender": group(
    {},
    sculpt(4, fill(box(-62, -88, 13, 184, 6), skin("oak"))),
    sculpt(
      8,
      fill("M-50-80C-12-100 28-56 88-78V14C28 36-12-8-50 12z", linear(["#ffffff", "#dfe6f2"], 60)),
    ),
    fill(oval(2, -42, 6, 8) + oval(40, -42, 6, 8), "#39435f"),
    stroke("M8-12Q22-24 36-14", "#39435f", 6),
  ),
  "table/again": group(
    {},
    place(0, 0, { scale: 1.18 }, turningArrow("jade")),
    place(0, 2, { scale: 0.8 }, goldStar()),
  ),
};

/**
 * Walks through the packs, not the drawings, so a drawing that no pack lists is not exported. The
 * `!` relies on both lists having the same keys. The filter is applied to the whole group, which
 * gives one common edge around the outline instead of an edge around each part. It sits inside the
 * scaled `place`, so its radius of 5 shrinks to 4.6 units, or nearly 10 of the 512 pixels.
 */
export default stickerPacks.flatMap(({ stickers }) =>
  stickers.map(
    ({ key }): Picture => ({
      name: key,
      address: `/stickers/${key}.webp`,
      width: 512,
      height: 512,
      cutOut: true,
      svg: svgDocument(
        VIEW,
        VIEW,
        place(
          VIEW / 2,
          VIEW / 2,
          { scale: 0.92 },
          group({ filter: `url(#${cut})` }, drawings[key]!),
        ),
      ),
    }),
  ),
);
