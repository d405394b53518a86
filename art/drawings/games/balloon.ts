/*
 * Shows a large balloon with a pin about to reach it. One function draws the balloon at the origin
 * in a given tone, and both the motif and the loose pieces scale that drawing. In the motif the
 * order of layers matters: stars and string lie behind the balloon, the pin and the short strokes
 * in front.
 */
import { glint, lifted, polish, sculpt } from "../../kit/light";
import { line, oval, polygon, star } from "../../kit/outline";
import { fill, radial, skin, stroke } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/**
 * The knot is painted before the body. It starts at y 60 and the body reaches down to 64, so the
 * body hides the knot's upper edge and the two look joined.
 */
const balloon = (tone: ToneName) => {
  const { light, base, deep } = toneOf(tone);
  return group(
    {},
    sculpt(4, fill("M-11 60L11 60L17 76Q0 70-17 76z", skin(tone))),
    sculpt(
      14,
      fill(
        "M0-66C40-66 62-36 60 0C58 34 24 60 0 64C-24 60-58 34-60 0C-62-36-40-66 0-66z",
        radial([light, [0.5, base], deep], 0.35, 0.3, 0.85),
      ),
    ),
    glint(-26, -34, 15, 10),
  );
};

/** Points to the left; its tip is at 0,0. */
const pin = group(
  {},
  polish(
    3,
    fill(
      polygon(
        [
          [0, 0],
          [120, -7],
          [120, 7],
        ],
        2,
      ),
      skin("steel"),
    ),
  ),
  sculpt(9, fill(oval(132, 0, 30), skin("amber"))),
);

/**
 * The string starts at y 110, behind the knot, which covers about 96 to 136 once scaled by 2.5 and
 * moved up 54. Change the balloon's scale or place and the string needs moving too. Because the
 * pin's tip is its origin, turning or scaling it leaves the tip at 104, 76.
 */
export default gameSet({
  id: "balloon",
  loading: 1,
  ground: "sky",
  motif: group(
    {},
    ...[-170, 176].map((x, i) => fill(star(x, -120 + i * 26, 30, 9, 4), "#fff", { opacity: 0.8 })),
    stroke(
      line(
        [
          [-22, 110],
          [-6, 138],
          [-26, 172],
          [-18, 208],
        ],
        1,
      ),
      "#8d1a38",
      9,
    ),
    place(-22, -54, { scale: 2.5 }, balloon("ruby")),
    lifted(8, place(104, 76, { scale: 0.98, turn: 38 }, pin)),
    stroke("M112 20L132 6M128 52L154 48M78 96L80 122", "#fff3c0", 9),
  ),
  loose: [
    place(0, 0, { scale: 0.8 }, balloon("amber")),
    place(0, 0, { scale: 0.8 }, balloon("jade")),
    place(0, 0, { scale: 0.8 }, balloon("ruby")),
  ],
});
