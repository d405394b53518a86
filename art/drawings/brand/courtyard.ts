/** The background of online tables: a courtyard with arches around a pool, at night. */
import { glow, soft } from "../../kit/light";
import { cypress } from "../../kit/nature";
import { box } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { LAMP, SHADE } from "../../kit/palette";
import { moon, mountains, nightSky } from "../../kit/scenery";
import { clip, group, place, type Svg, svgDocument } from "../../kit/svg";
import type { Picture } from "../../render/picture";

const WIDTH = 720;
const HEIGHT = 1280;

/** A pointed arch with a lamp in it, 150 wide, standing on 0,0. */
const arch = (lit: boolean): Svg => {
  const opening = "M-54 0V-170C-54-226-20-244 0-270C20-244 54-226 54-170V0z";
  return group(
    {},
    fill(box(-76, -316, 152, 316), linear(["#4a5596", "#232c62"], 80)),
    stroke(opening, "#c99a52", 7, { opacity: 0.75 }),
    fill(opening, lit ? linear(["#5a3a4a", "#c98242"], 90) : linear(["#10183c", "#2c2f62"], 90)),
    lit ? glow(0, -150, 110, LAMP, 0.75) : "",
    stroke("M-70-300H70", "#3fb8b0", 9, { opacity: 0.55 }),
  );
};

const pool = "M190 830H530L650 1280H70z";
const courtyard = group(
  {},
  nightSky(WIDTH, 700, 6),
  moon(548, 150, 40),
  mountains(WIDTH, 560, 240, "dusk", 8, 4),
  fill(box(0, 700, WIDTH, 580), linear(["#46406e", "#1c1f48", "#0c1230"], 90)),
  ...[56, 208, 360, 512, 664].map((x, i) => place(x, 760, {}, arch(i % 2 === 0))),
  cypress(76, 856, 1.1),
  cypress(644, 856, 1.1),
  fill(pool, linear(["#3a6fb0", "#15305e", "#0b1a3c"], 90)),
  clip(
    pool,
    soft(
      15,
      fill("M306 830H414L450 1130Q360 1190 270 1130z", linear(["#ffc27a", "#c9824a"], 90), {
        opacity: 0.62,
      }),
      fill("M150 830H216L150 1040H60zM504 830H570L660 1040H570z", "#ffc27a", { opacity: 0.3 }),
    ),
    soft(
      3,
      stroke("M250 930H350M380 986H500M200 1060H330M400 1130H560M130 1200H300", "#b8d4ff", 5, {
        opacity: 0.34,
      }),
    ),
  ),
  stroke(pool, "#8f9cd8", 14, { opacity: 0.6 }),
  fill(box(0, 0, WIDTH, HEIGHT), SHADE, { opacity: 0.36 }),
);

export default [
  {
    name: "courtyard",
    address: "/brand/match-courtyard-v1.webp",
    width: WIDTH,
    height: HEIGHT,
    quality: 86,
    svg: svgDocument(WIDTH, HEIGHT, soft(1.6, courtyard)),
  },
] satisfies Picture[];
