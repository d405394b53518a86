/** Portraits: animals of forests and mountains. */
import { sculpt } from "../../kit/light";
import { oval } from "../../kit/outline";
import { fill, skin, stroke } from "../../kit/paint";
import { type Tone, tones } from "../../kit/palette";
import { group, place } from "../../kit/svg";
import {
  blush,
  eyes,
  fur,
  INK,
  pair,
  pointedEars,
  portraits,
  ROUND_HEAD,
  roundEars,
  snout,
} from "./face";

/**
 * Goes whole into pointedEars for the outer ear. The inner ear there takes a plain colour string,
 * not a tone, which is why the fox adds "#5a2418".
 */
const orange: Tone = { light: "#ffb066", base: "#ee7433", deep: "#a03a1c" };
/**
 * The red panda also takes single shades from it: deep for the inner ears and base for the streaks
 * below the eyes. These stay flat, while the head is shaded by fur.
 */
const rust: Tone = { light: "#e88a52", base: "#b84a24", deep: "#6a2214" };
const cream: Tone = { light: "#fffaf0", base: "#f6e4c8", deep: "#c8a070" };
/**
 * Its deep shade is repeated as a literal for the wolf's inner ears, so a change here has to be
 * made there too.
 */
const grey: Tone = { light: "#d5dced", base: "#8f9cba", deep: "#4c5878" };
const mask: Tone = { light: "#545c80", base: "#2f3656", deep: "#151a34" };
/**
 * Not the brown of faraway.ts: the base here is lighter, and the bear's honey muzzle is set
 * against it.
 */
const brown: Tone = { light: "#c08458", base: "#8a5232", deep: "#4a281a" };
const fawn: Tone = { light: "#edb87c", base: "#c98448", deep: "#7c4a28" };
const honey: Tone = { light: "#ffd9a0", base: "#eeab62", deep: "#a86a34" };

/** A head with tufts of fur at the cheeks. */
const tufted =
  "M0-62C38-62 62-40 67-8C70 12 82 20 93 26C76 54 38 78 0 80C-38 78-76 54-93 26C-82 20-70 12-67-8C-62-40-38-62 0-62z";
/**
 * Holds both halves of the face, so it is filled without pair. Its lower edge follows that of the
 * tufted head just inside: the tips lie at 90,27 against 93,26, and both shapes meet at 0,80. If
 * one outline moves, the other has to follow, or the pale fur sticks out or leaves a rim.
 */
const cheeks = "M0 26C-12-8-52-10-90 27C-74 54-38 78 0 80C38 78 74 54 90 27C52-10 12-8 0 26z";

/**
 * Later parts cover earlier ones. The deer's antlers start at 26,-44, inside the head outline, so
 * the head has to follow them to hide their roots. The rabbit's ears are built for sides -1 and 1,
 * which gives x of -30 and 30 and turns of -12 and 12, so they lean apart; its head is scaled by
 * 0.92 and moved down 16 to make room for them. The owl's eyes of radius 15 are about 18 high and
 * need the yellow discs of radius 25 behind them.
 */
export const forestHeads = {
  "fox-coral": group(
    {},
    pointedEars(orange, "#5a2418"),
    fur(tufted, orange),
    fill(cheeks, skin(cream)),
    eyes(31, 4),
    snout(40),
  ),
  "wolf-silver": group(
    {},
    pointedEars(grey, "#4c5878"),
    fur(tufted, grey),
    fill("M0-60L-20-14Q-40-20-58-8L-40-44Q-20-62 0-60Q20-62 40-44L58-8Q40-20 20-14z", "#5d6a8e", {
      opacity: 0.65,
    }),
    fill(cheeks, skin("ivory")),
    eyes(31, 4, 10),
    stroke("M-46-14L-20-8M46-14L20-8", "#39435f", 6),
    snout(40, 14),
  ),
  "red-panda-rust": group(
    {},
    pair(fur("M-80-18C-94-54-80-80-64-78C-46-76-28-62-20-48z", cream, 7)),
    pair(fill("M-68-34C-74-54-68-64-60-62C-50-60-42-54-38-48z", rust.deep)),
    fur(tufted, rust),
    pair(fill("M-24 22C-44 2-70 8-88 27C-74 50-50 66-30 72z", cream.base)),
    pair(fill(oval(-32, -26, 15, 9), cream.light)),
    pair(fill("M-40 8C-52 30-48 50-36 64C-28 50-26 30-26 10z", rust.base)),
    fill(oval(0, 46, 31, 24), skin(cream)),
    eyes(32, 2),
    snout(36, 11),
  ),
  "raccoon-mint": group(
    {},
    roundEars(56, -56, 25, mask, "stone"),
    fur(tufted, grey),
    fill(
      "M0 0C-20-24-56-22-78 10C-66 40-36 38-16 22Q0 14 16 22C36 38 66 40 78 10C56-22 20-24 0 0z",
      skin(mask),
    ),
    stroke("M-62-18C-44-34-24-30-12-18M62-18C44-34 24-30 12-18", cream.light, 11),
    fill(oval(0, 46, 32, 25), skin(cream)),
    eyes(33, 6),
    snout(36, 12),
  ),
  "bear-cyan": group(
    {},
    roundEars(56, -54, 27, brown, honey),
    fur(ROUND_HEAD, brown, 14),
    fill(oval(0, 36, 38, 30), skin(honey)),
    eyes(33, -4),
    blush(54, 24),
    snout(24, 14),
  ),
  "deer-green": group(
    {},
    sculpt(
      4,
      stroke(
        "M-26-44C-34-62-50-66-52-90M-40-64C-52-62-64-68-68-78M26-44C34-62 50-66 52-90M40-64C52-62 64-68 68-78",
        skin("walnut"),
        10,
      ),
    ),
    pair(fur("M-44-22C-66-44-88-40-94-34C-88-14-68-4-46-6z", fawn, 6)),
    pair(fill("M-52-20C-66-32-78-32-84-30C-78-20-66-14-54-13z", tones.rose.light)),
    fur(
      "M0-56C34-56 54-38 52-10C50 14 40 30 34 52C28 74 14 82 0 82C-14 82-28 74-34 52C-40 30-50 14-52-10C-54-38-34-56 0-56z",
      fawn,
    ),
    fill(
      "M0 26C16 26 30 40 28 54C24 74 12 80 0 80C-12 80-24 74-28 54C-30 40-16 26 0 26z",
      skin(cream),
    ),
    fill(oval(-12, -36, 5) + oval(12, -36, 5) + oval(0, -24, 5), cream.light),
    eyes(32, 2),
    blush(36, 24, 9),
    snout(46, 13),
  ),
  "rabbit-lilac": group(
    {},
    ...[-1, 1].map((side) =>
      place(
        side * 30,
        -46,
        { turn: side * 12 },
        fur(oval(0, 0, 19, 42), "ivory", 7),
        fill(oval(0, 2, 9, 29), tones.rose.light),
      ),
    ),
    place(0, 16, { scale: 0.92 }, fur(ROUND_HEAD, "ivory", 14)),
    eyes(30, 14),
    blush(50, 38),
    fill("M-9 62H9V76Q0 82-9 76z", "#fff"),
    stroke("M0 62V76", "#c8b8a8", 2),
    snout(40, 9, "#e8708a"),
  ),
  "hamster-peach": group(
    {},
    roundEars(50, -54, 21, honey, "rose"),
    fur(
      "M0-66C44-66 66-44 72-10C92 6 92 50 64 66C44 78 20 78 0 78C-20 78-44 78-64 66C-92 50-92 6-72-10C-66-44-44-66 0-66z",
      honey,
      14,
    ),
    fill(
      "M0-30C10 0 24 8 44 2C72 0 82 40 58 60C40 74 18 74 0 74C-18 74-40 74-58 60C-82 40-72 0-44 2C-24 8-10 0 0-30z",
      skin(cream),
    ),
    eyes(32, -6),
    blush(56, 26),
    snout(24, 9, "#e8708a"),
    fill("M-7 44H7V55Q0 59-7 55z", "#fff"),
  ),
  "owl-magenta": group(
    {},
    pair(fur("M-78-30C-90-60-84-84-74-88C-56-78-34-66-22-54z", "plum", 7)),
    fur(ROUND_HEAD, "plum", 14),
    fur("M0-20C20-56 78-40 74 6C72 46 34 62 0 54C-34 62-72 46-74 6C-78-40-20-56 0-20z", cream, 8),
    pair(fill(oval(-32, 2, 25), "#ffc23e")),
    eyes(32, 2, 15),
    sculpt(4, fill("M-13 14Q0 6 13 14Q10 34 0 42Q-10 34-13 14z", skin("amber"))),
    stroke("M-20 64q7 8 14 0q7 8 14 0q7 8 14 0", INK, 4, { opacity: 0.35 }),
  ),
};

/**
 * These portraits share the /assets/ folder and the naming pattern with those of faraway.ts, so a
 * key used in both would give two pictures the same name, and unfoldAddresses would keep only the
 * last address.
 */
export default portraits(forestHeads);
