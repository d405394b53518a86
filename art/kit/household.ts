/** Houses, furniture, flames and similar things, about 150 high, centred on 0,0. */
import { polish, sculpt } from "./light";
import { box, oval, polygon } from "./outline";
import { fill, linear, radial, skin, stroke } from "./paint";
import { type ToneName, toneOf } from "./palette";
import { group, type Svg } from "./svg";

export const home = (roof: ToneName = "ruby"): Svg =>
  group(
    {},
    sculpt(4, fill(box(32, -66, 22, 46, 5), skin("copper"))),
    sculpt(7, fill(box(-56, -14, 112, 88, 12), skin("ivory"))),
    sculpt(
      7,
      fill(
        polygon(
          [
            [0, -78],
            [86, 4],
            [-86, 4],
          ],
          14,
        ),
        skin(roof),
      ),
    ),
    fill("M-19 74V36A19 19 0 0 1 19 36V74z", linear(["#ffe9a0", "#f09a36"], 90)),
    fill(oval(0, -22, 12), linear(["#ffe9a0", "#f09a36"], 90)),
  );

export const chair = (cushion: ToneName = "jade"): Svg =>
  group(
    {},
    sculpt(
      5,
      fill(box(-50, 22, 15, 56, 6) + box(35, 22, 15, 56, 6), linear(["#a8683c", "#5b2f1a"], 90)),
    ),
    sculpt(7, fill("M-44-66Q0-92 44-66L48 20H-48z", skin("oak"))),
    sculpt(5, fill("M-29-54Q0-70 29-54L31 6H-31z", skin(cushion))),
    sculpt(7, fill(box(-62, 4, 124, 32, 15), skin(cushion))),
  );

export const flame = (outer: ToneName = "ruby"): Svg =>
  group(
    {},
    sculpt(
      10,
      fill(
        "M6-82C14-50 60-34 58 20C56 58 30 78 0 78C-32 78-58 56-58 20C-58-6-42-22-32-40C-26-26-20-22-14-20C-18-44-10-68 6-82z",
        linear([toneOf("amber").base, toneOf(outer).light, toneOf(outer).base], 90),
      ),
    ),
    sculpt(
      6,
      fill(
        "M4-18C10 4 34 14 32 42C30 62 16 72 0 72C-18 72-32 60-32 42C-32 26-20 20-14 8C-8 14-6 16-2 16C-4 4-2-8 4-18z",
        linear(["#fff6c0", "#ffc23e"], 90),
      ),
    ),
  );

export const lantern = (): Svg =>
  group(
    {},
    polish(4, stroke("M-22-54C-26-92 26-92 22-54", skin("brass"), 9)),
    sculpt(
      5,
      fill(
        "M-38-32H38L46 52H-46z",
        radial(["#fff8d8", [0.5, "#ffcf62"], "#b8541c"], 0.5, 0.62, 0.6),
      ),
    ),
    fill("M0-14C12 6 20 16 16 32C12 44-12 44-16 32C-20 16-8 10 0-14z", "#fffdf0"),
    polish(3, stroke("M-40-32L-48 50M40-32L48 50", skin("copper"), 9)),
    polish(5, fill("M-20-62H20L52-30H-52z", skin("copper"))),
    polish(5, fill(box(-58, 48, 116, 24, 9), skin("copper"))),
  );

export const scales = (): Svg =>
  group(
    {},
    polish(4, fill(box(-7, -60, 14, 124, 6), skin("brass"))),
    polish(4, fill(box(-40, 56, 80, 18, 9), skin("brass")), fill(oval(0, -66, 13), skin("brass"))),
    polish(4, stroke("M-62-40Q0-54 62-40", skin("brass"), 11)),
    stroke("M-62-38L-86 14M-62-38L-38 14M62-38L38 14M62-38L86 14", "#ffe9b0", 4),
    sculpt(5, fill("M-92 12H-32Q-36 42-62 42Q-88 42-92 12z", skin("jade"))),
    sculpt(5, fill("M92 12H32Q36 42 62 42Q88 42 92 12z", skin("sky"))),
  );

export const stall = (): Svg =>
  group(
    {},
    sculpt(6, fill(box(-66, -40, 132, 114, 10), skin("oak"))),
    fill(box(-50, -14, 100, 40, 6), linear(["#7c4a2c", "#3f2118"], 90)),
    sculpt(6, fill(box(-72, 22, 144, 52, 10), skin("walnut"))),
    sculpt(
      5,
      ...[0, 1, 2, 3, 4].map((i) =>
        fill(
          `M${-80 + i * 32}-70h32v42a16 15 0 0 1-32 0z`,
          i % 2 ? "#fff3dc" : toneOf("ruby").base,
        ),
      ),
    ),
  );
