/** The logo: a mountain under a golden star, on a jade tile. */
import { glow, polish, sculpt } from "../../kit/light";
import { box, polygon, star } from "../../kit/outline";
import { fill, linear, radial } from "../../kit/paint";
import { clip, group, type Svg } from "../../kit/svg";

/** 200 by 200. With `bleed`, the tile fills the whole square instead of having round corners. */
export function mark(bleed = false): Svg {
  const tile = box(0, 0, 200, 200, bleed ? 0 : 50);
  const ground = fill(tile, radial(["#4f74d8", [0.45, "#24418f"], "#0e1a44"], 0.3, 0.18, 1));
  return group(
    {},
    bleed ? ground : sculpt(4, ground),
    clip(tile, glow(128, 62, 92, "#ffd98a", 0.55), peak()),
    polish(3, fill(star(132, 56, 25, 12.5, 5, 4), linear(["#fff0b8", "#f0aa3a"], 70))),
  );
}

function peak(): Svg {
  const far = polygon(
    [
      [96, 210],
      [150, 96],
      [214, 210],
    ],
    14,
  );
  const near = polygon(
    [
      [-16, 214],
      [78, 56],
      [172, 214],
    ],
    16,
  );
  const snow = polygon(
    [
      [78, 56],
      [104, 100],
      [90, 116],
      [78, 102],
      [64, 118],
      [52, 100],
    ],
    8,
  );
  return group(
    {},
    sculpt(5, fill(far, linear(["#2fb58c", "#0d5c55"], 70))),
    sculpt(7, fill(near, linear(["#7ff0c0", [0.45, "#27ab84"], "#0b5a52"], 65))),
    sculpt(4, fill(snow, linear(["#fffdf2", "#f1dfba"], 70))),
  );
}
