/** Portraits: animals of jungles, waters and far countries. */
import { polish, sculpt } from "../../kit/light";
import { oval, star } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { type Tone, tones } from "../../kit/palette";
import { group, place } from "../../kit/svg";
import { blush, eyes, fur, INK, pair, portraits, ROUND_HEAD, roundEars, snout } from "./face";

/**
 * Tones declared here are passed as whole objects where other heads pass a palette name such as
 * "ivory"; fur and roundEars accept either. Forest.ts holds its own cream with the same three
 * values, so a change here doesn't reach the animals there.
 */
const cream: Tone = { light: "#fffaf0", base: "#f6e4c8", deep: "#c8a070" };
/**
 * The panda uses it for both parts of its ears. They still differ, because roundEars runs the
 * outer oval through fur but fills the inner one flat with the base colour.
 */
const coal: Tone = { light: "#4f587c", base: "#2a3050", deep: "#12162e" };
const tigerOrange: Tone = { light: "#ffc06a", base: "#f28a2e", deep: "#a84a1a" };
const sandy: Tone = { light: "#ffdc96", base: "#f0b04e", deep: "#a86a28" };
/**
 * One tone serves three parts of the lion: the fur ring, the flat inner ears (base) and the nose
 * (deep). A new shade has to suit all of them.
 */
const mane: Tone = { light: "#d98a4a", base: "#a8522a", deep: "#5a2818" };
const brown: Tone = { light: "#b07a52", base: "#7c4a30", deep: "#40241a" };
const peach: Tone = { light: "#ffe0c2", base: "#f2bd94", deep: "#b57850" };
/**
 * Lighter than the grey of forest.ts, so the two constants can't be swapped or merged without
 * recolouring a head.
 */
const grey: Tone = { light: "#d8deee", base: "#a0abc8", deep: "#5a6688" };
const otter: Tone = { light: "#b98a62", base: "#86573a", deep: "#462a1e" };

/**
 * Parts are painted in the order given, so ears come before the head that covers their inner edge,
 * and eyes come after any patch beneath them. The lion is the exception: its ears follow the mane,
 * which would otherwise hide them. Portraits shows only -100 to 100 on both axes. The koala's ears
 * reach 66 + 34 = 100, right to that edge, so the whole head is scaled by 0.9 to bring them to 90.
 */
export const farawayHeads = {
  "panda-teal": group(
    {},
    roundEars(56, -54, 26, coal, coal),
    fur(ROUND_HEAD, "ivory", 14),
    pair(fill("M-20-14C-36-28-60-8-56 18C-52 38-26 30-20 12C-16 2-14-8-20-14z", skin(coal))),
    eyes(34, 6, 10),
    blush(58, 34),
    snout(34, 13),
  ),
  "tiger-amber": group(
    {},
    roundEars(56, -54, 24, tigerOrange, cream),
    fur(ROUND_HEAD, tigerOrange, 14),
    pair(fill("M0 26C-14 8-44 16-72 26C-66 52-34 74 0 76z", skin(cream))),
    fill("M-7-68H7L3-36H-3zM-28-64L-16-62L-15-42zM28-64L16-62L15-42z", INK),
    pair(fill("M-77-10L-52-6L-76 4zM-74 16L-50 16L-70 30z", INK)),
    eyes(32, 0),
    snout(32, 13, "#c8485a"),
  ),
  "lion-indigo": group(
    {},
    fur(star(0, 0, 94, 78, 14, 14), mane, 9),
    roundEars(48, -46, 18, sandy, mane),
    fur(oval(0, 4, 62, 64), sandy, 13),
    fill(oval(-14, 38, 19, 16) + oval(14, 38, 19, 16), skin(cream)),
    eyes(27, -2),
    snout(26, 13, mane.deep),
  ),
  "frog-lime": group(
    {},
    fur(`${oval(-42, -44, 29)}${oval(42, -44, 29)}`, "leaf", 9),
    fur(
      "M0-44C48-48 88-22 88 14C88 52 48 70 0 70C-48 70-88 52-88 14C-88-22-48-48 0-44z",
      "leaf",
      14,
    ),
    fill("M-66 30Q0 60 66 30Q44 66 0 66Q-44 66-66 30z", tones.leaf.light, { opacity: 0.6 }),
    fill(oval(-42, -46, 20) + oval(42, -46, 20), "#fffdf2"),
    eyes(42, -45, 11),
    stroke("M-56 18Q0 50 56 18", "#1f4a24", 6),
    fill(oval(-9, -4, 3) + oval(9, -4, 3), "#2b5a2a"),
    blush(62, 6, 13),
  ),
  "monkey-cobalt": group(
    {},
    roundEars(74, 0, 24, brown, peach),
    fur(ROUND_HEAD, brown, 14),
    fur(
      "M0-26C16-48 58-42 56-4C55 10 50 16 56 34C56 62 26 70 0 70C-26 70-56 62-56 34C-50 16-55 10-56-4C-58-42-16-48 0-26z",
      peach,
      9,
    ),
    eyes(27, -6),
    fill(oval(-6, 20, 3.6, 2.8) + oval(6, 20, 3.6, 2.8), brown.deep),
    fill("M-27 34Q0 44 27 34C24 60-24 60-27 34z", "#7a2236"),
    fill("M-22 37Q0 45 22 37L20 43Q0 49-20 43z", "#fff8ec"),
    blush(42, 16, 9),
  ),
  "koala-lavender": place(
    0,
    3,
    { scale: 0.9 },
    roundEars(66, -30, 34, grey, "rose"),
    fur(ROUND_HEAD, grey, 14),
    eyes(34, -2, 10),
    blush(52, 30),
    polish(
      7,
      fill(
        "M0-14C16-14 20 4 20 20C20 36 12 42 0 42C-12 42-20 36-20 20C-20 4-16-14 0-14z",
        skin(coal),
      ),
    ),
    stroke("M-14 54Q0 64 14 54", INK, 4.5),
  ),
  "penguin-ice": group(
    {},
    fur(
      "M0-80C50-80 76-44 76 0C76 50 50 78 0 78C-50 78-76 50-76 0C-76-44-50-80 0-80z",
      { light: "#5a78c8", base: "#2b4488", deep: "#12204a" },
      14,
    ),
    fur("M0-28C12-52 56-48 56-6C56 44 36 68 0 68C-36 68-56 44-56-6C-56-48-12-52 0-28z", "ivory", 9),
    eyes(27, -4),
    blush(40, 20, 11),
    sculpt(5, fill("M-19 14Q0 2 19 14Q12 34 0 34Q-12 34-19 14z", skin("amber"))),
    stroke("M-16 17Q0 23 16 17", "#a6541a", 3),
  ),
  "otter-aqua": group(
    {},
    roundEars(60, -44, 17, otter, peach),
    fur(
      "M0-64C44-64 66-40 72-8C82 8 86 34 66 54C46 72 22 76 0 76C-22 76-46 72-66 54C-86 34-82 8-72-8C-66-40-44-64 0-64z",
      otter,
      14,
    ),
    fill("M0 2C24 2 64 6 72 30C66 62 32 74 0 74C-32 74-66 62-72 30C-64 6-24 2 0 2z", skin(cream)),
    stroke("M-46 36L-84 28M-46 44L-82 48M46 36L84 28M46 44L82 48", "#fffaf0", 3, { opacity: 0.85 }),
    eyes(33, -10, 10),
    snout(16, 17),
  ),
  "parrot-scarlet": group(
    {},
    sculpt(5, fill("M-8-62C-30-96-6-98 0-84C8-102 30-90 10-60z", skin("amber"))),
    fur("M0-76C48-76 74-42 74 0C74 48 50 80 0 80C-50 80-74 48-74 0C-74-42-48-76 0-76z", "ruby", 14),
    pair(fill("M-14-28C-40-48-66-24-64 6C-62 34-30 34-20 14z", skin("ivory"))),
    pair(fur("M-71 14C-84 40-70 74-34 80C-40 62-46 44-52 30z", "sky", 5)),
    pair(stroke("M-56-4Q-50 8-38 12M-58 8Q-50 18-40 20", tones.ruby.base, 2.5, { opacity: 0.6 })),
    eyes(38, -6),
    polish(
      7,
      fill(
        "M0-26C24-26 32-4 26 18C22 38 10 52 0 56C-10 52-22 38-26 18C-32-4-24-26 0-26z",
        linear(["#fff0b8", "#f7b43a", "#7a3a1c"], 90),
      ),
    ),
    stroke("M-9-4h.1M9-4h.1", "#7c4a1c", 6),
  ),
};

/**
 * Each key becomes both the name and the file address: "panda-teal" gives
 * /assets/panda-teal-[hash].webp, so renaming a key moves the picture. Hyphens in a key are fine
 * for the address book, which splits a picture's word from its hash at the last hyphen.
 */
export default portraits(farawayHeads);
