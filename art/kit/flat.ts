/**
 * Shapes for pictures that are published as SVG. They use gradients instead of filters, which
 * browsers draw slowly.
 */
import { oval } from "./outline";
import { fill, linear, radial, stroke } from "./paint";
import { mix, SHADE, type Tone, type ToneName, toneOf } from "./palette";
import { group, place, type Svg } from "./svg";

const RIM = linear(
  [
    [0, "#fff", 0.85],
    [0.45, "#fff", 0.1],
    [1, SHADE, 0.2],
  ],
  60,
);

/** A raised piece: its face above an edge that is `height` tall. */
export const raised = (d: string, colour: Tone | ToneName, height = 6): Svg => {
  const { light, base, deep } = toneOf(colour);
  return group(
    {},
    place(0, height, {}, fill(d, mix(base, deep, 0.65))),
    fill(d, linear([light, [0.85, base]], 65)),
    stroke(d, RIM, 2),
  );
};

/** The soft shadow below a standing thing. */
export const shade = (x: number, y: number, rx: number, ry = rx * 0.3, strength = 0.5): Svg =>
  fill(
    oval(x, y, rx, ry),
    radial([
      [0, SHADE, strength],
      [1, SHADE, 0],
    ]),
  );

/** A pawn, 110 high, standing on 0,0. */
export const flatPawn = (colour: Tone | ToneName): Svg => {
  const { light, base, deep } = toneOf(colour);
  return group(
    {},
    fill(
      "M-36-4C-36-16-24-18-16-36L-11-64H11L16-36C24-18 36-16 36-4Q36 8 0 8Q-36 8-36-4z",
      linear([light, [0.55, base], mix(base, deep, 0.6)], 25),
    ),
    fill(oval(0, -84, 25), radial([light, [0.6, base], mix(base, deep, 0.7)], 0.36, 0.3, 0.85)),
    fill(oval(-9, -94, 7, 4.5), "#fff", { opacity: 0.7 }),
  );
};

/** A glossy ball or stone with radius `r`. */
export const bead = (x: number, y: number, r: number, colour: Tone | ToneName): Svg => {
  const { light, base, deep } = toneOf(colour);
  return group(
    {},
    fill(oval(x, y, r), radial([light, [0.5, base], deep], 0.36, 0.3, 0.82)),
    fill(oval(x - r * 0.34, y - r * 0.42, r * 0.26, r * 0.17), "#fff", { opacity: 0.7 }),
  );
};
