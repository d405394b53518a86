/** The three animals of head football. They look to the right. */
import { sculpt } from "../../kit/light";
import { oval } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import type { Tone } from "../../kit/palette";
import { group, place, type Svg } from "../../kit/svg";

export interface Friend {
  readonly fur: Tone;
  readonly shirt: Tone;
  readonly head: Svg;
}

const INK = "#2a1a2e";

const skull = (fur: Tone): Svg =>
  sculpt(13, fill(oval(0, 2, 54, 48), linear([fur.light, fur.base], 70)));

const face = (muzzle: string, nose: string): Svg =>
  group(
    {},
    sculpt(5, fill(oval(17, 20, 29, 20), muzzle)),
    fill(oval(-6, -8, 8, 10.5) + oval(32, -8, 8, 10.5), INK),
    fill(oval(-3, -12, 3) + oval(35, -12, 3), "#fff"),
    sculpt(2.5, fill(oval(21, 9, 9, 6.5), nose)),
    stroke("M9 25Q15 32 21 25Q27 32 33 25", INK, 4),
  );

const ears = (outer: string, inner: string, fur: Tone): Svg =>
  group(
    {},
    ...[-30, 30].map((x) =>
      place(
        x,
        -38,
        { flip: x > 0 },
        sculpt(6, fill(outer, linear([fur.light, fur.base], 60))),
        fill(inner, "#f4a0a8"),
      ),
    ),
  );

const pointed = [
  "M-22 20C-30-8-28-28-20-40C-2-34 14-18 20 4z",
  "M-14 6C-19-8-18-18-15-25C-4-20 4-10 8 0z",
];
const round = [oval(-4, -4, 21), oval(-4, -4, 12)];

const animal = (
  fur: Tone,
  [outer, inner]: string[],
  muzzle: string,
  nose: string,
  marks = "",
): Svg => group({}, ears(outer!, inner!, fur), skull(fur), marks, face(muzzle, nose));

const cat: Tone = { light: "#c3cbe0", base: "#8490b4", deep: "#454f74" };
const fox: Tone = { light: "#ffb070", base: "#e8722e", deep: "#8a3414" };
const bear: Tone = { light: "#c99468", base: "#8f5a38", deep: "#47281a" };

export const friends: readonly Friend[] = [
  {
    fur: cat,
    shirt: { light: "#ff8d84", base: "#d3324a", deep: "#6d1230" },
    head: animal(
      cat,
      pointed,
      "#f4f6ff",
      "#ee7f93",
      stroke("M4-44V-28M18-42L16-29M-10-42L-8-29", "#5a6488", 6) +
        stroke("M-22 18L-44 14M-22 26L-43 30", "#f4f6ff", 3),
    ),
  },
  {
    fur: fox,
    shirt: { light: "#8fd0f5", base: "#3f8fd0", deep: "#1b4a86" },
    head: group(
      {},
      ears(pointed[0]!, pointed[1]!, fox),
      fill(
        "M-47-66L-50-79C-40-76-34-70-30-64C-38-58-44-58-47-66zM47-66L50-79C40-76 34-70 30-64C38-58 44-58 47-66z",
        "#5a2418",
      ),
      sculpt(
        13,
        fill(
          "M0-46C32-46 47-28 49-6C50 6 53 11 59 16C49 38 29 50 2 52C-28 50-49 38-59 16C-53 11-50 6-49-6C-47-28-32-46 0-46z",
          linear([fox.light, fox.base], 70),
        ),
      ),
      fill("M17 12C6-6-26-4-57 16C-48 37-26 49 2 51C30 49 48 37 57 16C46 0 30-4 17 12z", "#fff6e8"),
      fill(oval(-6, -8, 8, 10.5) + oval(36, -8, 8, 10.5), INK),
      fill(oval(-3, -12, 3) + oval(39, -12, 3), "#fff"),
      sculpt(2.5, fill(oval(19, 13, 9, 6.5), INK)),
      stroke("M7 27Q13 34 19 27Q25 34 31 27", INK, 4),
    ),
  },
  {
    fur: bear,
    shirt: { light: "#bfe07a", base: "#6aa83c", deep: "#2b5a2a" },
    head: animal(bear, round, "#f0d2a8", INK),
  },
];
