/** Parts that the animal portraits share: eyes, noses, ears in pairs. */
import { glow, mould, sculpt } from "../../kit/light";
import { oval } from "../../kit/outline";
import { fill, skin, stroke } from "../../kit/paint";
import { type Tone, type ToneName, toneOf } from "../../kit/palette";
import { group, place, type Svg, svgDocument } from "../../kit/svg";
import type { Picture } from "../../render/picture";

export const INK = "#2a1a2e";

/**
 * Portraits by id. Each head is centred on 0,0 and reaches about 180 in each direction. The
 * background is transparent.
 */
export const portraits = (heads: Readonly<Record<string, Svg>>): Picture[] =>
  Object.entries(heads).map(([id, head]) => ({
    name: id,
    address: `/assets/${id}-[hash].webp`,
    // Twice the size of the layout, for screens with a high pixel density.
    width: 192,
    height: 192,
    cutOut: true,
    svg: svgDocument(200, 200, place(100, 100, {}, head)),
  }));

export const ROUND_HEAD =
  "M0-68C46-68 78-42 78 4C78 50 48 76 0 76C-48 76-78 50-78 4C-78-42-46-68 0-68z";

/** Adds a mirrored copy on the other side. */
export const pair = (shape: Svg): Svg => group({}, shape, place(0, 0, { flip: true }, shape));

/** A soft surface without shine, for fur and feathers. */
export const fur = (d: string, colour: Tone | ToneName, depth = 12): Svg =>
  mould(depth, fill(d, skin(colour, 80)));

/** Eyes with highlights, each `apart` from the centre. */
export const eyes = (apart: number, y: number, r = 11): Svg =>
  group(
    {},
    ...[-apart, apart].map((x) =>
      group(
        {},
        fill(oval(x, y, r, r * 1.22), INK),
        fill(oval(x - r * 0.32, y - r * 0.5, r * 0.38), "#fff"),
        fill(oval(x + r * 0.32, y + r * 0.5, r * 0.2), "#fff", { opacity: 0.55 }),
      ),
    ),
  );

/** A small nose with the mouth below it. */
export const snout = (y: number, width = 13, colour = INK): Svg =>
  group(
    {},
    stroke(
      `M${-width * 1.25} ${y + 15}Q${-width * 0.6} ${y + 24} 0 ${y + 14}Q${width * 0.6} ${y + 24} ${width * 1.25} ${y + 15}`,
      INK,
      4.5,
    ),
    sculpt(
      3,
      fill(
        `M${-width} ${y - 5}Q0 ${y - 13} ${width} ${y - 5}Q${width * 0.8} ${y + 10} 0 ${y + 11}Q${-width * 0.8} ${y + 10} ${-width} ${y - 5}z`,
        colour,
      ),
    ),
  );

/** Reddened cheeks. */
export const blush = (apart: number, y: number, r = 12): Svg =>
  group({}, ...[-apart, apart].map((x) => glow(x, y, r * 1.3, "#ff5468", 0.6)));

/** Round ears with a lighter inner part. */
export const roundEars = (
  x: number,
  y: number,
  r: number,
  outer: Tone | ToneName,
  inner: Tone | ToneName,
): Svg =>
  pair(
    group(
      {},
      fur(oval(-x, y, r), outer, 7),
      fill(oval(-x + 2, y + 3, r * 0.58), toneOf(inner).base),
    ),
  );

/** Pointed ears. The shapes describe the left one. */
export const pointedEars = (outer: Tone | ToneName, inner: string): Svg =>
  pair(
    group(
      {},
      fur("M-76-20C-86-50-84-78-76-88C-56-84-30-66-16-46z", outer, 7),
      fill("M-66-34C-72-52-72-66-69-74C-56-68-44-58-34-46z", inner),
    ),
  );
