/** Cups, medals, crowns, shields and chests, about 150 high, centred on 0,0. */
import { polish, sculpt } from "./light";
import { box, onCircle, oval, polygon, star } from "./outline";
import { fill, linear, radial, skin, stroke } from "./paint";
import { type Tone, type ToneName, toneOf } from "./palette";
import { gem } from "./pieces";
import { group, place, type Svg } from "./svg";

/** A cup with two handles on a foot of dark wood. */
export const cup = (colour: Tone | ToneName = "brass"): Svg =>
  group(
    {},
    polish(4, stroke("M-40-56C-86-60-80-2-30 4M40-56C86-60 80-2 30 4", skin(colour), 13)),
    polish(5, fill("M-10 8H10L14 46H-14z", skin(colour))),
    polish(9, fill("M-48-74H48C50-30 34 18 0 22C-34 18-50-30-48-74z", linear(metal(colour), 20))),
    fill(oval(0, -73, 48, 9), toneOf(colour).light),
    fill(oval(0, -72, 41, 6.5), linear([toneOf(colour).deep, toneOf(colour).base], 90)),
    sculpt(4, fill(box(-36, 42, 72, 32, 8), skin("walnut"))),
    polish(2.5, fill(box(-20, 51, 40, 12, 4), skin(colour))),
    polish(3, fill(star(0, -28, 22, 10.5, 5, 3), toneOf(colour).light)),
  );

/** A medal on its ribbon. `content` is drawn on the disc, which has a radius of 44. */
export const medal = (colour: Tone | ToneName, ribbon: ToneName, content: Svg = ""): Svg =>
  group(
    {},
    sculpt(
      4,
      fill("M-50-82H-14L12-8H-22z", skin(ribbon)),
      fill("M50-82H14L-12-8H22z", linear([toneOf(ribbon).base, toneOf(ribbon).deep], 60)),
    ),
    polish(6, fill(oval(0, 28, 52), skin(colour))),
    fill(oval(0, 28, 40), linear([toneOf(colour).deep, toneOf(colour).base], 60)),
    fill(oval(0.8, 29.5, 38.5), linear([toneOf(colour).base, toneOf(colour).light], 60)),
    place(0, 28, {}, content),
  );

/** Two branches that open upwards around a circle with radius 62. */
export function laurel(colour: ToneName = "leaf"): Svg {
  // `side` is 1 or -1 for the two branches; `i` counts from the lowest leaf to the highest.
  const leaf = (side: number, i: number) => {
    // Share 0.5 is the bottom of the circle. One branch runs from 0.57 to 0.88, the other from
    // 0.43 to 0.12, which leaves a small gap below and a wider one above. More leaves or bigger
    // steps would close the upper gap.
    const share = 0.5 + side * (0.07 + i * 0.062);
    const [x, y] = onCircle(0, 0, 66, share);
    // The leaf is drawn upright, so `share * 360` alone would point it straight outwards. Another
    // 62 degrees turn it towards the upper end of its branch, still leaning 28 degrees outwards.
    // The sign of `side` keeps the branches mirrored: the lowest leaves get 267.2 and 92.8
    // degrees.
    return place(
      x,
      y,
      { turn: share * 360 + side * 62 },
      fill("M0-25C13-12 13 10 0 20C-13 10-13-12 0-25z", skin(colour)),
    );
  };
  return sculpt(3.5, ...[-1, 1].flatMap((side) => [0, 1, 2, 3, 4, 5].map((i) => leaf(side, i))));
}

/** A crown, 130 wide, standing on y 44. */
export const crown = (colour: Tone | ToneName = "brass", stone: ToneName = "ruby"): Svg =>
  group(
    {},
    polish(
      6,
      fill(
        polygon(
          [
            [-54, 44],
            [-66, -28],
            [-31, 0],
            [0, -54],
            [31, 0],
            [66, -28],
            [54, 44],
          ],
          9,
        ),
        skin(colour, 80),
      ),
      fill(oval(-66, -34, 9) + oval(0, -58, 10) + oval(66, -34, 9), toneOf(colour).light),
    ),
    polish(3, fill(box(-56, 27, 112, 19, 8), toneOf(colour).light)),
    polish(3, fill(oval(0, 6, 11, 13) + oval(-31, 14, 7) + oval(31, 14, 7), skin(stone))),
  );

/**
 * `shield` draws this outline twice, full size for the rim and at 0.8 for the field, so a change
 * of shape affects both. At the widest point the rim is about 13 units wide.
 */
const SHIELD = "M0-80C22-66 46-60 66-60C72-4 54 52 0 82C-54 52-72-4-66-60C-46-60-22-66 0-80z";

/** A shield with a metal rim. `content` is drawn on its field. */
export const shield = (
  field: Tone | ToneName,
  rim: Tone | ToneName = "ivory",
  content: Svg = "",
): Svg =>
  group(
    {},
    polish(5, fill(SHIELD, skin(rim))),
    place(0, -1, { scale: 0.8 }, sculpt(5, fill(SHIELD, linear(depth(field), 60)))),
    place(0, -6, {}, content),
  );

/** A wooden chest with brass bands. When open, it shows shining gems. */
export function chest({ wood = "walnut", open = false }: { wood?: ToneName; open?: boolean }): Svg {
  // Fixed x positions, mirrored around 0, make the bands of the lid line up with those of the
  // front.
  const bands = (top: number, height: number) =>
    polish(3, fill(box(-58, top, 16, height, 3) + box(42, top, 16, height, 3), skin("brass")));
  // Shared by the closed and the open chest and painted last in both. The lock plate starts at y
  // -16, 10 units above the front, so it reaches over the lid when the chest is closed.
  const front = group(
    {},
    sculpt(6, fill(box(-78, -6, 156, 72, 12), linear(depth(wood), 70))),
    bands(-6, 72),
    polish(4, fill(box(-17, -16, 34, 36, 9), skin("brass"))),
    fill(`${oval(0, -2, 5.5)}M-3-2H3L5 12H-5z`, "#3f2118"),
  );
  // The closed lid ends at y -4, 2 units below the top of the front, which hides the seam. Its
  // bands cover the same range, -66 to -4.
  if (!open) {
    return group(
      {},
      sculpt(
        7,
        fill("M-78-4V-26C-78-58-56-66-36-66H36C56-66 78-58 78-26V-4z", linear(depth(wood), 70)),
      ),
      bands(-66, 62),
      front,
    );
  }
  // Position and scale of each gem. Later ones lie on top, so the largest, in the middle, comes
  // last.
  const jewels: [number, number, number][] = [
    [-44, -16, 0.5],
    [44, -16, 0.5],
    [-20, -28, 0.56],
    [22, -28, 0.58],
    [0, -18, 0.62],
  ];
  // Painted from back to front: raised lid, dark inside, gems, front. The front hides whatever
  // part of a gem falls below y -6. The lid's gradient angle is 250 instead of 70, half a turn
  // further, so its shading runs the opposite way.
  return group(
    {},
    sculpt(6, fill("M-72-18L-82-58C-82-84 82-84 82-58L72-18z", linear(depth(wood), 250))),
    fill("M-62-20L-70-54C-66-70 66-70 70-54L62-20z", "#3f2118"),
    ...jewels.map(([x, y, scale]) => place(x, y, { scale }, gem("jade"))),
    front,
  );
}

/** A tied leather pouch. */
export const pouch = (colour: ToneName = "plum"): Svg =>
  group(
    {},
    sculpt(6, fill("M-34-70Q0-52 34-70L24-34H-24z", skin(colour))),
    sculpt(
      12,
      fill(
        "M-24-38H24C52-18 74 16 68 44C62 72 30 74 0 74C-30 74-62 72-68 44C-74 16-52-18-24-38z",
        radial(depth(colour), 0.36, 0.28, 0.85),
      ),
    ),
    polish(3, fill(box(-31, -44, 62, 14, 7), skin("brass"))),
  );

/**
 * Colour stops from light to dark. As a constant it exists only once the module has loaded this
 * far, so the drawings above may use it when called later, but not while the module is loading.
 */
const depth = (colour: Tone | ToneName): string[] => {
  const { light, base, deep } = toneOf(colour);
  return [light, base, deep];
};

/** A metallic gradient with two reflections. */
const metal = (colour: Tone | ToneName) => {
  // Leaves out `deep` and repeats the other two tones, which gives two bright bands instead of the
  // single fall from light to dark in `depth`.
  const { light, base } = toneOf(colour);
  return [light, base, light, base] as const;
};
