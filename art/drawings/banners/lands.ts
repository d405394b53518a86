/** Banners with landscapes: columns, a sea, dunes, a forest. */
import { glow, sculpt, soft } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { moon, mountains } from "../../kit/scenery";
import { group, place, type Svg } from "../../kit/svg";
import { banners, HEIGHT, land, sky, strewn, WIDTH } from "./set";

/** A fluted column with two bulls back to back on top, standing on 0,0. */
const column = (height: number): Svg => {
  // Only the right-hand bull. Its outline starts and closes on x = 0, so the flipped copy meets it
  // there without a gap; the back to back pair depends on that straight edge.
  const bull =
    "M0-3H12C18-3 20-8 19-15L21-20L27-15C31-14 33-19 31-22L26-31C24-36 20-38 15-36C11-34 9-27 7-22L0-20z";
  // Kept apart from the body because it is a stroke in its own colour. It is painted after both
  // bulls and outside their sculpt call, and needs its own flipped copy.
  const horn = stroke("M17-35C17-42 24-45 29-41", "#fff3d6", 3.4);
  // Up is negative y. With a height of 112 the shaft starts at -112 and the capital's origin lies
  // at -110; its lower edge is 2 further down, at -108, so it overlaps the shaft and hides the
  // cut. The base is painted over the shaft's foot in the same way. The grooves run from 4 below
  // the top to -18, so the height must be well above 22.
  return group(
    {},
    sculpt(
      2.5,
      fill(`M-11 ${-height}H11L13-14H-13z`, linear(["#ffe9c0", [0.45, "#e0ab72"], "#8a5440"], 0)),
    ),
    stroke(`M-5 ${-height + 4}L-6-18M1 ${-height + 4}L1-18M6 ${-height + 4}L7-18`, "#7c4a3a", 1.6, {
      opacity: 0.45,
    }),
    sculpt(2.5, fill(`${box(-20, -9, 40, 11, 3)}M-16-18H16L20-8H-20z`, skin("sand"))),
    place(
      0,
      -height + 2,
      {},
      sculpt(2.5, fill("M-11 2L-16-7H16L11 2z", skin("sand"))),
      sculpt(3, fill(bull, skin("sand")), place(0, 0, { flip: true }, fill(bull, skin("sand")))),
      horn,
      place(0, 0, { flip: true }, horn),
    ),
  );
};

/** A broken column. */
const stump = (height: number): Svg =>
  group(
    {},
    sculpt(
      2.5,
      fill(
        `M-12 ${-height}L-5 ${-height - 7}L2 ${-height + 3}L11 ${-height - 4}L13-14H-13z`,
        linear(["#ffe9c0", [0.45, "#e0ab72"], "#8a5440"], 0),
      ),
    ),
    sculpt(2.5, fill(`${box(-20, -9, 40, 11, 3)}M-16-18H16L20-8H-20z`, skin("sand"))),
  );

/**
 * The origin is the middle of the foot, so a scaled tree stays on its ground line. The shape is
 * 120 high: a size of 0.5 in the farthest row gives a scale of 0.77 and a tree about 92 high.
 */
const pine = (x: number, y: number, scale: number, paint: string): Svg =>
  place(x, y, { scale }, fill("M0-120L24-72H14L34-36H20L42 0H-42L-20-36H-34L-14-72H-24z", paint));

/**
 * The origin lies on the top edge of the hull, with the sails above it. Callers show distance
 * themselves by pairing a smaller scale with a smaller y, from 0.92 at 160 to 0.4 at 142.
 */
const sail = (x: number, y: number, scale: number): Svg =>
  place(
    x,
    y,
    { scale },
    sculpt(
      3,
      fill("M-4-66C26-48 34-24 32-6H-4z", skin("ivory")),
      fill("M-10-54V-6H-34C-32-26-22-42-10-54z", skin("rose")),
    ),
    sculpt(3, fill("M-44 0H44Q36 16 22 18H-22Q-36 16-44 0z", skin("copper"))),
  );

/**
 * Each scene is painted from back to front, starting with a sky that fills the whole banner. In
 * the first, columns stand 78 apart, and the stump at 346 takes the place of one in that row.
 * Their feet reach just below 186, so the sand slab from 184 has to come later to cover them. The
 * grove's nearest trees start at HEIGHT - 6 = 218 and below, so the lower edge may cut off their
 * feet.
 */
export default banners({
  "banner-persepolis": group(
    {},
    sky("#2a2a6a", "#8a4f86", "#f0936a", "#ffd08a"),
    fill(oval(590, 124, 44), "#fff0c0"),
    glow(590, 124, 240, "#ffd890", 0.7),
    mountains(WIDTH, 172, 74, "plum", 4, 6),
    land(172, 4, linear(["#c98452", "#6a3a3a"], 90), 3),
    ...[112, 190, 268, 424].map((x) => place(x, 186, { scale: 0.98 }, column(112))),
    place(346, 186, { scale: 0.98 }, stump(64)),
    place(716, 190, { scale: 0.72 }, column(112)),
    place(774, 190, { scale: 0.72 }, stump(56)),
    sculpt(
      4,
      fill(box(70, 184, 384, 18, 4), skin("sand")),
      fill(box(40, 200, 444, 40, 4), skin("oak")),
    ),
  ),
  "banner-caspian": group(
    {},
    sky("#16336e", "#3f7fc0", "#9fd6ea", "#ffe3b4"),
    mountains(WIDTH, 134, 84, "felt", 8, 7),
    fill(box(0, 128, WIDTH, 100), linear(["#7fd0e0", "#2a7fa8", "#12406e"], 90)),
    strewn(46, 5, [0, 134, WIDTH, 84], (x, y, size) =>
      fill(box(x, y, 16 + size * 40, 2.4, 1.2), "#fff", { opacity: 0.35 }),
    ),
    sail(610, 160, 0.92),
    sail(250, 146, 0.52),
    sail(730, 142, 0.4),
  ),
  "banner-dunes": group(
    {},
    sky("#1a1f56", "#5a3f86", "#e0808a", "#ffc98a"),
    moon(660, 44, 22),
    land(92, 16, linear(["#e8a070", "#b0605a"], 90), 11, 4),
    land(120, 18, linear(["#f7bd7c", "#b86a4a"], 90), 6, 4),
    ...[0, 1, 2].map((i) =>
      place(
        440 + i * 70,
        122 + i * 3,
        { scale: 0.46 },
        fill(
          "M-42-60C-45-73-34-79-24-77C-18-101 4-101 10-77C18-79 28-77 34-69C43-59 50-64 51-79C52-94 54-106 64-109C74-111 87-106 88-100C88-96 80-95 73-96C65-96 63-88 62-76C60-56 48-43 31-42L29-20L30 0H24L22-20L20-40H15L12-20L13 0H7L6-20L7-42L-18-43L-20-20L-18 0H-24L-27-20V-39L-32-37L-34-18L-32 0H-38L-41-20L-40-42Q-46-48-47-34L-49-34Q-50-52-42-60z",
          "#4a2438",
        ),
      ),
    ),
    land(164, 16, linear(["#ffd596", "#c27a4a"], 90), 21, 3),
  ),
  "banner-grove": group(
    {},
    sky("#0f3a4a", "#1f7a6a", "#8fcf8a", "#fff0b0"),
    glow(560, 60, 220, "#fff3c0", 0.75),
    soft(
      1.6,
      strewn(26, 7, [0, 140, WIDTH, 22], (x, y, size) => pine(x, y, 0.62 + size * 0.3, "#3f9a78")),
    ),
    land(150, 8, "#2f8066", 5),
    strewn(22, 12, [0, 168, WIDTH, 18], (x, y, size) => pine(x, y, 0.74 + size * 0.4, "#1c6454")),
    land(178, 8, linear(["#1f6a50", "#0a3a3a"], 90), 9),
    strewn(9, 31, [0, HEIGHT - 6, WIDTH, 20], (x, y, size) =>
      pine(x, y, 0.8 + size * 0.5, "#0d4440"),
    ),
  ),
});
