/** Letters, speech bubbles, notes and books, about 150 wide, centred on 0,0. */
import { lifted, sculpt } from "./light";
import { box, oval, polygon } from "./outline";
import { fill, linear, skin, stroke } from "./paint";
import { type Tone, type ToneName, toneOf } from "./palette";
import { group, place, type Svg } from "./svg";

export const PAPER = linear(["#fffdf6", "#f2e0bd"], 60);
const INK = "#8fa6d8";

/** A closed letter with a wax seal. */
export const letter = (wax: ToneName = "ruby"): Svg =>
  group(
    {},
    sculpt(5, fill(box(-76, -52, 152, 106, 15), PAPER)),
    stroke("M-68 46L-22 2M68 46L22 2", "#c9a873", 4, { opacity: 0.7 }),
    lifted(
      3,
      sculpt(
        4,
        fill(
          polygon(
            [
              [-76, -50],
              [76, -50],
              [0, 22],
            ],
            15,
          ),
          linear(["#fffaf0", "#e8cf9f"], 80),
        ),
      ),
    ),
    sculpt(4, fill(oval(0, 6, 17), skin(wax))),
  );

/** A speech bubble with its tail at the lower left, or with `flip` at the lower right. */
export const speech = (colour: Tone | ToneName, flip = false, content: Svg = ""): Svg =>
  group(
    {},
    place(
      0,
      0,
      { flip },
      sculpt(
        8,
        fill("M-50 26C-50 52-58 66-70 76C-42 76-10 62-2 34z", toneOf(colour).base),
        fill(box(-74, -60, 148, 104, 38), skin(colour)),
      ),
    ),
    place(0, -8, {}, content),
  );

/** Three dots, for somebody who is typing. */
export const dots = (paint = "#fffaf0"): Svg =>
  sculpt(3, fill(oval(-34, 0, 11) + oval(0, 0, 11) + oval(34, 0, 11), paint));

/** A sheet of paper with lines aligned to the right and a folded corner. */
export const sheet = (lines = 4): Svg =>
  group(
    {},
    sculpt(
      5,
      fill(
        polygon(
          [
            [-54, -74],
            [26, -74],
            [56, -44],
            [56, 74],
            [-54, 74],
          ],
          11,
        ),
        PAPER,
      ),
    ),
    sculpt(
      2.5,
      fill(
        polygon(
          [
            [25, -75],
            [57, -43],
            [25, -43],
          ],
          5,
        ),
        linear(["#e0c48e", "#fff3d8"], 60),
      ),
    ),
    ...Array.from({ length: lines }, (_, i) => {
      const length = i % 2 ? 56 : 76;
      return fill(box(38 - length, -32 + i * 25, length, 9, 4.5), INK);
    }),
  );

/** A pencil standing on its tip at 0,0, 130 long. */
export const pencil = (colour: ToneName = "amber"): Svg =>
  group(
    {},
    sculpt(
      4,
      fill("M0 0L-14-32V-112H14V-32z", linear(["#fff0cf", "#e2b27c"], 0)),
      fill(box(-14, -106, 28, 78), linear([toneOf(colour).light, toneOf(colour).base], 0)),
      fill(box(-14, -130, 28, 26, 9), skin("rose")),
    ),
    fill("M0 0L-5.5-12H5.5z", "#2b3152"),
  );

export const book = (cover: ToneName = "jade"): Svg =>
  group(
    {},
    sculpt(5, fill("M-84-46Q-40-62 0-42Q40-62 84-46V58Q40 44 0 62Q-40 44-84 58z", skin(cover))),
    sculpt(4, fill("M-74-56Q-34-68 0-46V50Q-34 32-74 44z", PAPER)),
    sculpt(4, fill("M74-56Q34-68 0-46V50Q34 32 74 44z", linear(["#f7e8c8", "#fffaf0"], 20))),
    stroke("M58-34Q36-40 16-30M58-12Q36-18 16-8M58 10Q36 4 16 14", INK, 7),
  );

/** A calendar page. `content` is drawn on its free space. */
export const calendar = (content: Svg = ""): Svg =>
  group(
    {},
    sculpt(5, fill(box(-68, -62, 136, 132, 18), PAPER)),
    sculpt(
      4,
      fill("M-68-44Q-68-62-50-62H50Q68-62 68-44V-24H-68z", linear(["#ff9a90", "#d3324a"], 60)),
    ),
    sculpt(3, fill(box(-42, -78, 13, 34, 6.5) + box(29, -78, 13, 34, 6.5), skin("steel"))),
    place(0, 24, {}, content),
  );
