/** Playing cards without letters, 112 by 158, centred on 0,0. */
import { sculpt } from "./light";
import { box, polygon } from "./outline";
import { fill, linear, stroke } from "./paint";
import { type Tone, type ToneName, toneOf } from "./palette";
import { group, type Point, place, type Svg } from "./svg";

export type Suit = "hearts" | "spades" | "diamonds" | "clubs";

const outlines: Record<Suit, string> = {
  hearts:
    "M0 44C-18 26-46 8-46-16C-46-34-32-44-20-44C-10-44-3-38 0-30C3-38 10-44 20-44C32-44 46-34 46-16C46 8 18 26 0 44Z",
  spades:
    "M0-46C14-26 44-10 44 12C44 27 33 35 22 35C14 35 8 32 5 26C6 36 10 42 17 46H-17C-10 42-6 36-5 26C-8 32-14 35-22 35C-33 35-44 27-44 12C-44-10-14-26 0-46Z",
  diamonds: "M0-48C9-28 22-12 38 0C22 12 9 28 0 48C-9 28-22 12-38 0C-22-12-9-28 0-48Z",
  clubs:
    "M0-46C13-46 23-37 23-24C23-18 21-13 17-9C21-11 25-12 28-12C40-12 47-2 47 8C47 20 38 29 27 29C18 29 10 25 6 18C6 32 10 40 18 46H-18C-10 40-6 32-6 18C-10 25-18 29-27 29C-38 29-47 20-47 8C-47-2-40-12-28-12C-25-12-21-11-17-9C-21-13-23-18-23-24C-23-37-13-46 0-46Z",
};

/** A flat suit symbol, about 92 wide, centred on 0,0. Use `sculpt` or `polish` to give it depth. */
export function suit(kind: Suit, colour?: Tone | ToneName): Svg {
  const red = kind === "hearts" || kind === "diamonds";
  const { light, base, deep } = toneOf(colour ?? (red ? "ruby" : "ebony"));
  return fill(outlines[kind], linear(red ? [light, base, deep] : [light, [0.35, base], deep], 60));
}

/** The symbol for the middle of a playing card, with a brass edge and a highlight. */
export const suitEmblem = (kind: Suit, colour: Tone): Svg =>
  group(
    { "stroke-linejoin": "round" },
    stroke(outlines[kind], "#151820", 10),
    suit(kind, colour),
    stroke(outlines[kind], "#d7b978", 5.4),
    fill("M-8-19L-4-8L7-4L-4 0L-8 11L-12 0L-23-4L-12-8Z", "#e8e3d8", { opacity: 0.85 }),
  );

/** A card's face with one large symbol and small ones in two corners. */
export const cardFace = (kind: Suit): Svg =>
  group(
    {},
    sculpt(2.2, fill(box(-56, -79, 112, 158, 13), linear(["#fffdf6", "#f2e3c9"], 65))),
    stroke(box(-48, -71, 96, 142, 8), "#c9a873", 1.6, { opacity: 0.6 }),
    sculpt(4, place(0, 0, { scale: 0.72 }, suit(kind))),
    place(-35, -56, { scale: 0.2 }, suit(kind)),
    place(35, 56, { scale: 0.2, turn: 180 }, suit(kind)),
  );

/** A card's back with a star pattern and a brass line. */
export function cardBack(colour: Tone | ToneName = "night"): Svg {
  const { light, base, deep } = toneOf(colour);
  const stars: Svg[] = [];
  for (let row = -2; row <= 2; row++) {
    for (let column = -1; column <= 1; column++) {
      stars.push(fill(eightStar(column * 26, row * 26, 12), light, { opacity: 0.55 }));
    }
  }
  return group(
    {},
    sculpt(2.2, fill(box(-56, -79, 112, 158, 13), linear(["#fffaf0", "#ecd9b8"]))),
    fill(box(-49, -72, 98, 144, 8), linear([base, deep])),
    stroke(box(-43, -66, 86, 132, 5), "#e2b860", 1.8),
    ...stars,
  );
}

/** The eight-pointed star of tiles and carpets. */
export function eightStar(x: number, y: number, r: number): string {
  const points = Array.from({ length: 16 }, (_, i): Point => {
    const radius = i % 2 ? r * 0.76 : r;
    return [x + radius * Math.sin((i * Math.PI) / 8), y - radius * Math.cos((i * Math.PI) / 8)];
  });
  return polygon(points, r * 0.06);
}

/** Cards held in a hand. They fan out around a point below them. */
export const fan = (cards: readonly Svg[], spread = 16, reach = 190): Svg =>
  group(
    {},
    ...cards.map((card, index) => {
      const turn = (index - (cards.length - 1) / 2) * spread;
      return place(0, reach, { turn }, place(0, -reach, {}, card));
    }),
  );
