/** Everyday things such as locks, keys, bells and clocks, about 150 high, centred on 0,0. */
import { glint, polish, sculpt } from "./light";
import { box, onCircle, oval, polygon, ring, star } from "./outline";
import { fill, linear, radial, skin, stroke } from "./paint";
import { type ToneName, toneOf } from "./palette";
import { clip, group, place, type Svg } from "./svg";

/**
 * The shackle is painted first so that the body, whose top edge is at y -14, hides its ends.
 * Closed, both ends reach y 0. Open, the left end still goes in at y -6, while the right one stops
 * at 29,-42 and hangs free.
 */
export const padlock = (open = false, colour: ToneName = "brass"): Svg =>
  group(
    {},
    polish(
      5,
      stroke(
        open ? "M-34-6V-34A32 32 0 0 1 29-42" : "M-32 0V-36A32 32 0 0 1 32-36V0",
        skin("steel"),
        17,
      ),
    ),
    polish(8, fill(box(-60, -14, 120, 90, 22), skin(colour))),
    fill(`${oval(0, 22, 13)}M-6 26H6L10 52H-10z`, "#4a2412"),
  );

/** A diagonal key with its bow at the upper left. */
export const key = (colour: ToneName = "brass"): Svg =>
  place(
    0,
    0,
    { turn: 45 },
    polish(
      5,
      fill(ring(-46, 0, 38, 17), skin(colour), { "fill-rule": "evenodd" }),
      fill(
        `${box(-14, -9, 102, 18, 7)}${box(42, 0, 15, 34, 5)}${box(68, 0, 15, 28, 5)}`,
        skin(colour),
      ),
    ),
  );

/**
 * Clapper and knob come before the body, which covers the clapper down to y 54 and the lower part
 * of the knob. Only the clapper's last 20 units show, down to y 74.
 */
export const bell = (colour: ToneName = "brass"): Svg =>
  group(
    {},
    polish(4, fill(oval(0, 56, 18), toneOf(colour).base)),
    polish(4, fill(oval(0, -70, 13), skin(colour))),
    polish(
      11,
      fill(
        "M0-68C34-68 46-42 47-8C48 20 58 30 68 40C72 50 66 54 58 54H-58C-66 54-72 50-68 40C-58 30-48 20-47-8C-46-42-34-68 0-68z",
        skin(colour, 40),
      ),
    ),
    stroke("M-56 38H56M-56 39H56", toneOf(colour).deep, 5, { opacity: 0.4 }),
  );

/**
 * The order matters: the ring covers the upper end of the handle and the outer 6 units of the
 * glass (radius 50 against an inner radius of 44). Its even-odd fill keeps the middle open, so the
 * glass stays visible.
 */
export const magnifier = (): Svg =>
  group(
    {},
    sculpt(7, stroke("M34 34L70 70", skin("walnut"), 27)),
    fill(oval(-14, -14, 50), radial(["#f4fbff", [0.6, "#9fd4f8"], "#4f93d6"], 0.35, 0.3, 0.8), {
      opacity: 0.92,
    }),
    polish(5, fill(ring(-14, -14, 60, 44), skin("brass"), { "fill-rule": "evenodd" })),
    glint(-32, -34, 17, 9),
  );

/** A stopwatch. `over` is the coloured share of its face. */
export const stopwatch = (over = 0.3, colour: ToneName = "ruby"): Svg => {
  // End of the coloured sector, on the same circle as its arc: centre 0,10 and radius 44, counted
  // clockwise from the top. With `over` 0.3 this is about 42,23.6.
  const [x, y] = onCircle(0, 10, 44, over);
  // The arc needs the large-arc flag above half a turn, otherwise SVG would take the short way
  // round. The hand ends at 62% of the way to the sector's edge, about 26,18.4 for 0.3, so it
  // follows `over`.
  return group(
    {},
    polish(
      4,
      fill(box(-11, -80, 22, 26, 6), skin("steel")),
      fill(box(-20, -86, 40, 17, 8), skin("steel")),
    ),
    polish(4, place(50, -42, { turn: 42 }, fill(box(-9, -14, 18, 26, 6), skin("steel")))),
    polish(7, fill(oval(0, 10, 66), skin("brass"))),
    fill(oval(0, 10, 52), "#fff8e8"),
    fill(`M0 10V-34A44 44 0 ${over > 0.5 ? 1 : 0} 1 ${x} ${y}z`, skin(colour)),
    stroke(`M0 10V-22M0 10L${x * 0.62} ${10 + (y - 10) * 0.62}`, "#1c2450", 8),
    fill(oval(0, 10, 8), "#1c2450"),
  );
};

/**
 * The filament has to follow the glass, which would hide it. The socket starts at y 36, 2 units
 * above the lower edge of the glass, and so covers the seam; both are 54 wide there.
 */
export const bulb = (): Svg =>
  group(
    {},
    stroke("M-78-22H-88M78-22H88M-58-70L-66-78M58-70L66-78", "#ffe29a", 9),
    sculpt(
      9,
      fill(
        "M0-78C36-78 56-52 55-24C54 2 30 14 27 38H-27C-30 14-54 2-55-24C-56-52-36-78 0-78z",
        radial(["#fffbe0", [0.5, "#ffe07a"], "#f2a93b"], 0.4, 0.35, 0.75),
      ),
    ),
    stroke("M-16 34L-20-4L0-16L20-4L16 34", "#d9742a", 6),
    polish(4, fill(box(-27, 36, 54, 15, 6) + box(-23, 52, 46, 13, 6), skin("steel"))),
    polish(3, fill("M-14 66H14L6 78H-6z", skin("steel"))),
    glint(-24, -48, 13, 8),
  );

/**
 * Parts are drawn along a level axis and the group is tilted as a whole; -14 lifts the right side.
 * Mouthpiece and rim follow the horn because they overlap its ends, by 8 units on the left and 4
 * on the right.
 */
export const megaphone = (colour: ToneName = "ruby"): Svg =>
  place(
    -4,
    4,
    { turn: -14 },
    sculpt(5, fill(box(-40, 14, 28, 62, 11), skin("steel"))),
    sculpt(8, fill("M-30-30L44-68V68L-30 30z", skin(colour))),
    sculpt(7, fill(box(-76, -31, 54, 62, 20), skin("ivory"))),
    sculpt(5, fill(box(40, -76, 21, 152, 10), skin("ivory"))),
    stroke("M78-26L92-36M82 0H98M82 .5H98M78 26L92 36", "#ffe29a", 9),
  );

/**
 * The lid comes last: it spans y -60 to -36, so it hides the feet of the handle at -58 and meets
 * the top of the body exactly.
 */
export const bin = (): Svg =>
  group(
    {},
    sculpt(7, fill("M-50-36H50L42 64Q41 76 29 76H-29Q-41 76-42 64z", skin("steel"))),
    stroke("M-20-14L-16 52M20-14L16 52M0-14V52", "#4a5a80", 8, { opacity: 0.75 }),
    polish(4, stroke("M-18-58V-70H18V-58", skin("steel"), 10)),
    sculpt(5, fill(box(-64, -60, 128, 24, 11), skin("ruby"))),
  );

/** A cogwheel with radius `r`. */
export const cog = (colour: ToneName = "brass", r = 74, teeth = 8): Svg => {
  // The tooth points up and reaches from `r` inwards to half of it. The wheel, painted later with
  // radius 0.78 `r`, covers the inner part: for 74, teeth start at 37 and show from about 58. Keep
  // the inner end outside the hole at 0.3 `r`.
  const tooth = box(-r * 0.17, -r, r * 0.34, r * 0.5, r * 0.09);
  return polish(
    r / 11,
    group(
      {},
      ...Array.from({ length: teeth }, (_, i) =>
        place(0, 0, { turn: (i * 360) / teeth }, fill(tooth, toneOf(colour).base)),
      ),
      fill(ring(0, 0, r * 0.78, r * 0.3), skin(colour), { "fill-rule": "evenodd" }),
    ),
  );
};

/** An open door with warm light behind it. */
export const door = (colour: ToneName = "copper"): Svg =>
  group(
    {},
    sculpt(5, fill(box(-62, -80, 112, 158, 12), skin("walnut"))),
    fill(box(-48, -66, 84, 144, 5), linear(["#fff3c0", "#ffb84a"], 80)),
    sculpt(
      5,
      fill("M-50-68L8-50V84L-50 78z", linear([toneOf(colour).light, toneOf(colour).deep], 20)),
    ),
    polish(2.5, fill(oval(-6, 18, 6.5), skin("brass"))),
  );

/** A spark with four rays. */
export const spark = (x: number, y: number, r: number, paint = "#fff3c0"): Svg =>
  fill(star(x, y, r, r * 0.3, 4, 1), paint);

/**
 * Serves as both the fill and the clipping outline in `banner`, so a pattern ends exactly at the
 * edge of the cloth. An empty pattern skips `clip` and stores no definition.
 */
const CLOTH = "M-38-66C-8-84 22-44 74-62V16C22 34-8-6-38 12z";

/** A flag on its pole, 160 high. `pattern` is drawn on the cloth. */
export const banner = (colour: ToneName = "ruby", pattern: Svg = ""): Svg =>
  group(
    {},
    polish(
      3,
      fill(box(-52, -76, 15, 158, 7), skin("ivory")),
      fill(oval(-44.5, -78, 12), skin("brass")),
    ),
    sculpt(8, fill(CLOTH, skin(colour)), pattern && clip(CLOTH, pattern)),
  );

/** A small tent, 120 wide, standing on y 0. */
export const tent = (colour: ToneName = "amber"): Svg => {
  const { light, base, deep } = toneOf(colour);
  // Every part ends at y 0, so the tent can be placed directly by its ground line. The light strip
  // lies along the left edge of the dark opening, like a flap folded back.
  return group(
    {},
    sculpt(
      6,
      fill(
        polygon(
          [
            [0, -84],
            [66, 0],
            [-66, 0],
          ],
          8,
        ),
        linear([light, base], 30),
      ),
    ),
    fill("M0-72L24 0H-24z", linear([deep, "#2a130c"], 90)),
    sculpt(3, fill("M0-74L-26 0H-40z", light)),
  );
};
