/**
 * The stages of the mountain (five camps and the summit), and the badges that players wear for
 * them.
 */
import { home } from "../../kit/household";
import { glow, polish, sculpt } from "../../kit/light";
import { pine } from "../../kit/nature";
import { blob, box, oval, polygon, star } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { peak } from "../../kit/peak";
import { pipPlaces } from "../../kit/pieces";
import { clip, group, place, type Svg } from "../../kit/svg";
import { banner, tent } from "../../kit/tools";
import { smallPictures } from "./set";

/** A floating piece of the slope. Things on it stand on y 24. */
const slope = (top: ToneName, rock: ToneName, ...things: Svg[]): Svg =>
  group(
    {},
    sculpt(
      6,
      fill(
        polygon(
          [
            [-82, 26],
            [82, 26],
            [48, 66],
            [10, 84],
            [-26, 74],
            [-58, 58],
          ],
          12,
        ),
        linear([toneOf(rock).base, toneOf(rock).deep], 70),
      ),
    ),
    sculpt(6, fill(oval(0, 28, 86, 22), skin(top))),
    ...things,
  );

/**
 * Here x and y mark the middle of the bloom, not the foot: the stem runs 14 further down, so a
 * poppy at y 26 meets the ground at 40. The bloom is painted over the top of the stem.
 */
const poppy = (x: number, y: number) =>
  group(
    {},
    stroke(`M${x} ${y}v14`, "#2b6a4a", 3),
    fill(oval(x, y, 6.5), "#f0485a"),
    fill(oval(x, y, 2.2), "#2a0d20"),
  );
/**
 * The shape rests on its own 0,0, with its lowest points at 2, so a larger scale makes it grow
 * upwards while the foot stays near y. At y 24 and scale 1.2 the top comes to about -24.
 */
const rock = (x: number, y: number, scale: number, tone: ToneName = "stone") =>
  place(
    x,
    y,
    { scale },
    sculpt(
      7,
      fill(
        blob(
          [
            [-34, 2],
            [-24, -30],
            [6, -40],
            [32, -18],
            [34, 2],
          ],
          0.6,
        ),
        skin(tone),
      ),
    ),
  );
/**
 * The glow lies at the back, then the crossed logs, then the flame, whose base at -2 sits on the
 * logs. All of it is drawn around the foot, so it can be placed straight on the ground.
 */
const fire = group(
  {},
  glow(0, -10, 34, "#ffb84a", 0.5),
  stroke("M-15 2L15-5M-15-5L15 2", "#6e3a20", 7),
  fill("M0-34C12-20 16-10 10-2H-10C-16-10-8-18 0-34z", linear(["#ffe27a", "#f0703a"], 90)),
);
/** A stone shelter with a dome. */
const shelter = group(
  {},
  sculpt(6, fill("M-26-44C-26-76 26-76 26-44z", skin("brass"))),
  sculpt(6, fill(box(-46, -46, 92, 50, 6), skin("sand"))),
  fill("M-11 4V-18A11 11 0 0 1 11-18V4z", "#5b2f1a"),
  fill(box(-34, -32, 12, 14, 5) + box(22, -32, 12, 14, 5), "#ffc860"),
);
/**
 * Drawn in the coordinates of the slope itself and therefore used without place. It spans -84 to
 * 84, nearly the full width of the top, which has a radius of 86. In camp-5 it comes after the
 * rock and before the tent, so it buries the rock's foot and the tent stands on the snow.
 */
const snowdrift = sculpt(
  5,
  fill("M-84 26Q-60 4-30 18Q0 30 30 16Q62 6 84 26Q40 50 0 48Q-44 48-84 26z", "#f4f8ff"),
);

/** A badge. The number of dots is that of the camp, arranged as on a die. */
const emblem = (camp: number, colour: ToneName): Svg =>
  group(
    {},
    polish(7, fill(box(-80, -80, 160, 160, 52), skin("ivory"))),
    sculpt(7, fill(box(-64, -64, 128, 128, 38), skin(colour))),
    sculpt(
      4,
      fill(
        pipPlaces(camp)
          .map(([x, y]) => oval(x * 33, y * 33, 16))
          .join(""),
        "#fffaf0",
      ),
    ),
  );
/**
 * The coloured field of the summit badge, with the same measures as the field in emblem, so that
 * the badges match. It serves as both the fill and the clip, which keeps the peak from spilling
 * onto the brass rim.
 */
const CHIP = box(-64, -64, 128, 128, 38);

/**
 * Both sets use the keys camp-1 to camp-5 and summit, and the group tells a stage from its badge,
 * so a new stage needs an entry in each. The arrow and the home have no badge. Things on a slope
 * are painted in the order given, back to front: in camp-2 the pines, the tent, then the fire. The
 * summit uses neither slope nor emblem; its star is painted after the clipped peak, so the clip
 * does not cut it. The arrow is drawn lying flat and then turned by -38 degrees to point up to the
 * right.
 */
export default [
  ...smallPictures(
    { group: "camp" },
    {
      "camp-1": slope(
        "leaf",
        "walnut",
        pine(-52, 24, 0.78),
        place(14, 32, { scale: 0.86 }, tent("ruby")),
        poppy(-22, 26),
        poppy(-36, 36),
        poppy(66, 30),
      ),
      "camp-2": slope(
        "felt",
        "walnut",
        pine(-58, 22, 0.9),
        pine(-30, 16, 0.7, "jade"),
        place(24, 30, { scale: 0.84 }, tent("amber")),
        place(-28, 40, {}, fire),
      ),
      "camp-3": slope(
        "oak",
        "walnut",
        rock(-58, 28, 0.7),
        place(8, 30, { scale: 1.04 }, shelter),
        rock(66, 34, 0.5),
      ),
      "camp-4": slope(
        "stone",
        "walnut",
        rock(-48, 26, 1.1, "steel"),
        place(22, 32, { scale: 0.86 }, tent("sky")),
        rock(70, 34, 0.46),
      ),
      "camp-5": slope(
        "stone",
        "walnut",
        rock(48, 24, 1.2, "dusk"),
        snowdrift,
        place(-14, 34, { scale: 0.9 }, tent("plum")),
      ),
      summit: group(
        {},
        fill(star(0, -6, 88, 62, 14, 3), linear(["#ffe29a", "#f2933b"], 70)),
        place(0, 22, { scale: 0.9 }, peak("sky")),
        place(22, -44, { scale: 0.52 }, banner("ruby")),
      ),
      "arash-arrow": place(
        0,
        0,
        { turn: -38 },
        sculpt(4, fill(box(-70, -7, 134, 14, 6), skin("oak"))),
        polish(4, fill("M50-28L98 0L50 28L62 0z", skin("brass"))),
        sculpt(
          4,
          fill("M-92-30H-58L-32-3H-70z", skin("ruby")),
          fill("M-92 30H-58L-32 3H-70z", skin("ruby")),
        ),
      ),
      "home-damavand": group(
        {},
        place(14, -14, { scale: 0.92 }, peak("sky")),
        sculpt(
          6,
          fill("M-88 50Q-40 26 10 44Q56 56 88 42V62Q88 76 70 76H-70Q-88 76-88 62z", skin("leaf")),
        ),
        place(-40, 28, { scale: 0.52 }, home()),
        pine(46, 66, 0.52),
      ),
    },
  ),
  ...smallPictures(
    { group: "emblem", size: 128 },
    {
      "camp-1": emblem(1, "leaf"),
      "camp-2": emblem(2, "jade"),
      "camp-3": emblem(3, "sky"),
      "camp-4": emblem(4, "plum"),
      "camp-5": emblem(5, "ruby"),
      summit: group(
        {},
        polish(7, fill(box(-80, -80, 160, 160, 52), skin("brass"))),
        sculpt(7, fill(CHIP, linear(["#8fd0f5", "#2f5fb8"], 70))),
        clip(CHIP, place(0, 22, { scale: 0.86 }, peak("jade"))),
        polish(3, fill(star(0, -38, 22, 11, 5, 3), skin("brass"))),
      ),
    },
  ),
];
