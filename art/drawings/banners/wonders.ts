/** Banners: a reef, blossoms, northern lights, planets. */
import { eightStar } from "../../kit/cards";
import { glow, sculpt, soft } from "../../kit/light";
import { line, oval } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { type ToneName, tones } from "../../kit/palette";
import { ball } from "../../kit/pieces";
import { moon, mountains } from "../../kit/scenery";
import { clip, group, place, type Svg } from "../../kit/svg";
import { banners, land, sky, strewn, WIDTH } from "./set";

/**
 * Drawn facing left, with the nose at -46 and the tail at 58; flip turns it to the right. At a
 * scale of 0.8 it is about 83 long. The band and the eye are added after sculpt, so they stay
 * flat.
 */
const fish = (x: number, y: number, scale: number, tone: ToneName, flip = false): Svg =>
  place(
    x,
    y,
    { scale, flip },
    sculpt(5, fill("M-46 0C-30-30 16-30 34-4L58-24V24L34 4C16 30-30 30-46 0z", skin(tone))),
    fill("M-14-20Q-4 0-14 20L-2 22Q8 0-2-22z", "#fff6e2", { opacity: 0.85 }),
    fill(oval(-28, -5, 5), "#14233f"),
  );

/**
 * All branches belong to one stroke, so their joints merge and sculpt treats them as a single
 * body. The stem reaches 10 below the origin; the scene paints the sea floor afterwards to bury
 * that end.
 */
const coral = (x: number, y: number, scale: number, tone: ToneName): Svg =>
  place(
    x,
    y,
    { scale },
    sculpt(
      5,
      stroke(
        "M0 10V-40M0-20C-2-40-30-36-32-66M0-34C4-56 30-50 32-82M0-40C-2-60-8-70-4-96M-24-48L-48-58M24-62L50-62",
        skin(tone),
        15,
      ),
    ),
  );

/**
 * The parameters match the draw callback of strewn, so the function is handed over directly. One
 * number sets both scale and turn: 0 gives 0.42 and no turn, 1 gives 0.82 and 70 degrees. That is
 * just under the 72 between two petals, after which the flower would look the same again. The
 * centre comes last to cover the point where the petals meet.
 */
const blossom = (x: number, y: number, size: number): Svg =>
  place(
    x,
    y,
    { scale: 0.42 + size * 0.4, turn: size * 70 },
    sculpt(
      3,
      ...[0, 72, 144, 216, 288].map((turn) =>
        place(
          0,
          0,
          { turn },
          fill(
            "M0 0C-15-8-14-28-5-30L0-25L5-30C14-28 15-8 0 0z",
            linear(["#fff4f4", "#ffb3c6"], 90),
          ),
        ),
      ),
    ),
    fill(oval(0, 0, 5), "#f06a8a"),
  );

/**
 * Softens the edge of the whole shape, so a veil should run past the banner's sides wherever no
 * edge is meant to show; the first one spans -20 to 860.
 */
const veil = (d: string, paint: string): Svg => soft(9, fill(d, paint));

/**
 * The order of parts makes the depth. In the last scene the ring is two arcs with the same ends,
 * 470,136 and 720,62: the far one is painted before the planet, the near one after it. The
 * planet's bands are drawn too long and clipped to a circle of radius 66. Glow, ball and clip
 * share the centre 600,100 and have to move together, along with both arcs. In the blossom scene
 * the right-hand cluster is laid out from the left edge and flipped at WIDTH, so an x of 100 lands
 * at 740.
 */
export default banners({
  "banner-reef": group(
    {},
    sky("#4fd0e0", "#1f8fc0", "#154a94", "#102a66"),
    soft(
      6,
      fill(
        "M180-20L260-20L150 240H20zM400-20L450-20L420 240H330zM640-20L740-20L800 240H690z",
        "#fff",
        { opacity: 0.14 },
      ),
    ),
    land(178, 16, linear(["#2f7fae", "#153c80"], 90), 4),
    coral(90, 214, 1.1, "ruby"),
    coral(186, 222, 0.8, "amber"),
    coral(700, 216, 1.14, "rose"),
    coral(790, 222, 0.86, "plum"),
    coral(420, 230, 0.7, "jade"),
    land(206, 7, linear(["#ffe3b0", "#c89a6a"], 90), 8),
    fish(330, 92, 0.8, "amber"),
    fish(560, 124, 0.62, "ruby", true),
    fish(446, 58, 0.42, "rose"),
    strewn(22, 9, [40, 10, 760, 160], (x, y, size) =>
      stroke(oval(x, y, 2 + size * 5), "#e8fbff", 1.6, { opacity: 0.6 }),
    ),
  ),
  "banner-sakura": group(
    {},
    sky("#5a5ab0", "#c08ad0", "#ffc0c8", "#ffe8d0"),
    fill(oval(610, 96, 42), "#fff6e0", { opacity: 0.9 }),
    mountains(WIDTH, 226, 92, "plum", 12, 5),
    sculpt(
      4,
      stroke(
        line(
          [
            [-20, 30],
            [90, 62],
            [200, 52],
            [320, 84],
            [420, 70],
          ],
          1,
        ),
        skin("walnut"),
        13,
      ),
      stroke("M120 60C150 90 190 110 230 112M260 66C280 40 320 26 350 30", skin("walnut"), 7),
    ),
    strewn(22, 15, [0, 22, 430, 84], blossom),
    place(WIDTH, 0, { flip: true }, strewn(9, 6, [-10, 4, 130, 60], blossom)),
    strewn(20, 23, [260, 60, 560, 150], (x, y, size) =>
      place(
        x,
        y,
        { turn: size * 300 },
        fill(oval(0, 0, 5 + size * 3, 3), "#ffd0dc", { opacity: 0.9 }),
      ),
    ),
  ),
  "banner-aurora": group(
    {},
    sky("#070d28", "#0f2450", "#1d4a6e", "#2f7a80"),
    strewn(60, 3, [0, 0, WIDTH, 130], (x, y, size) =>
      fill(oval(x, y, 0.7 + size * 1.5), "#fff6dc", { opacity: 0.4 + size * 0.6 }),
    ),
    veil(
      "M-20 120C120 20 240 150 380 70C520-10 640 110 860 20V70C680 160 560 60 400 130C260 190 120 90-20 180z",
      linear(
        [
          [0, "#6affc0", 0],
          [0.4, "#5affb4", 0.75],
          [1, "#3fb8ff", 0.1],
        ],
        90,
      ),
    ),
    veil(
      "M160 60C300-20 440 100 600 30C720-10 800 30 860 0V30C760 70 700 60 600 90C440 140 320 50 160 110z",
      linear(
        [
          [0, "#c88aff", 0],
          [0.5, "#b07aff", 0.6],
          [1, "#5affb4", 0],
        ],
        90,
      ),
    ),
    mountains(WIDTH, 214, 76, "night", 19, 6),
    land(204, 8, linear(["#dbe8fb", "#7f9ad0"], 90), 14),
  ),
  "banner-orbit": group(
    {},
    sky("#0b0b2e", "#241c5e", "#4a2f86", "#8a4f96"),
    strewn(80, 8, [0, 0, WIDTH, 224], (x, y, size) =>
      fill(oval(x, y, 0.7 + size * 1.6), "#fff6dc", { opacity: 0.35 + size * 0.6 }),
    ),
    glow(600, 100, 210, "#ffb070", 0.5),
    stroke("M470 136A140 30 -14 0 1 720 62", "#ffe0b0", 7, { opacity: 0.55 }),
    place(600, 100, { scale: 1.34 }, ball("amber")),
    clip(
      oval(600, 100, 66),
      stroke("M520 84Q600 112 690 70M520 116Q600 146 690 104", "#b8541c", 10, { opacity: 0.35 }),
    ),
    stroke("M470 136C500 168 700 110 720 62", "#ffe0b0", 9),
    place(196, 74, { scale: 0.56 }, ball("sky")),
    moon(300, 150, 11),
    fill(eightStar(420, 50, 9), tones.amber.light),
    fill(eightStar(96, 168, 7), tones.amber.light),
    soft(2, stroke("M730 190L800 160", "#fff", 3, { opacity: 0.7 })),
  ),
});
