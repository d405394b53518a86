/**
 * Symbols for what happens to a thing: a tick, a cross, arrows. A seal shows one at the thing's
 * corner.
 */
import { lifted, sculpt } from "./light";
import { box, onCircle, oval, polygon } from "./outline";
import { fill, linear, skin, stroke } from "./paint";
import { type Tone, type ToneName, toneOf } from "./palette";
import { group, n, place, type Svg } from "./svg";

const CREAM = linear(["#ffffff", "#ffefcf"], 60);
const drawn = (d: string) => stroke(d, CREAM, 15);

/** Each reaches up to 30 from 0,0. */
const signs = {
  tick: drawn("M-27 3L-8 22L28-20"),
  cross: drawn("M-21-21L21 21M21-21L-21 21"),
  plus: drawn("M-27 0H27M0-27V27"),
  minus: fill(box(-33, -8, 66, 16, 8), CREAM),
  wait: fill(oval(-24, 0, 9) + oval(0, 0, 9) + oval(24, 0, 9), CREAM),
} satisfies Record<string, Svg>;

export type Sign = keyof typeof signs;

/** The default colour of each symbol. */
const meaning: Record<Sign, ToneName> = {
  tick: "jade",
  cross: "ruby",
  plus: "jade",
  minus: "ruby",
  wait: "amber",
};

/** A round seal with radius 50 and a raised symbol. */
export const seal = (sign: Sign, colour: Tone | ToneName = meaning[sign]): Svg =>
  group({}, sculpt(7, fill(oval(0, 0, 50), skin(colour))), sculpt(3, signs[sign]));

/** A thing with a seal at its lower right corner. */
export const sealed = (thing: Svg, sign: Sign, colour?: Tone | ToneName): Svg =>
  group({}, thing, lifted(4, place(54, 52, { scale: 0.74 }, seal(sign, colour))));

/** A thick arrow to the right, 130 long, centred on 0,0. */
export const arrow = (colour: Tone | ToneName): Svg =>
  sculpt(
    6,
    fill(
      polygon(
        [
          [-64, -19],
          [2, -19],
          [2, -50],
          [66, 0],
          [2, 50],
          [2, 19],
          [-64, 19],
        ],
        9,
      ),
      skin(colour),
    ),
  );

/** An arrow around a circle with radius 54, anticlockwise. */
export function turningArrow(colour: Tone | ToneName, width = 25): Svg {
  const [from, to] = [0.84, 0.66];
  const [x, y] = onCircle(0, 0, 54, from);
  const [endX, endY] = onCircle(0, 0, 54, to);
  const { light, base } = toneOf(colour);
  return sculpt(
    6,
    stroke(`M${n(x)} ${n(y)}A54 54 0 1 1 ${n(endX)} ${n(endY)}`, linear([light, base], 60), width),
    place(
      x,
      y,
      { turn: from * 360 },
      fill(
        polygon(
          [
            [14, -37],
            [14, 37],
            [-45, 0],
          ],
          7,
        ),
        light,
      ),
    ),
  );
}
