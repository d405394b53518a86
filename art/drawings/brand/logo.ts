import { lifted, polish, sculpt } from "../../kit/light";
import { oval, star } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { group, place, type Svg, svgDocument } from "../../kit/svg";
import type { Picture } from "../../render/picture";
import { mark } from "./mark";

/**
 * Each letter as a centre line for the same pen as the digits. The x-height is 100, the baseline y
 * 0.
 */
const letters = [
  "M0-136H84M42-136V0",
  `${oval(134, -47, 46)}M180-96V0`,
  "M224 0V-94M224-46Q228-92 272-94",
  "M312 0V-94M312-46C312-110 392-110 392-46V0",
  "M440 0V-94",
  "M486-94L528 0L570-94",
  oval(650, -47, 47),
].join("");

/** The name with a golden star over its i, 720 wide, standing on y 0. */
export const lettering: Svg = group(
  {},
  lifted(5, sculpt(7, stroke(letters, linear(["#fffdf4", [0.55, "#ffe9bd"], "#eeb95c"], 90), 31))),
  polish(3, fill(star(440, -143, 31, 15.5, 5, 5), linear(["#fff0b8", "#f0aa3a"], 70))),
);

const lockup = svgDocument(
  768,
  258,
  group(
    {},
    lifted(5, place(12, 24, { scale: 1.02 }, mark())),
    place(252, 178, { scale: 0.7 }, lettering),
  ),
);

const logo = (width: number, height: number): Picture => ({
  name: `logo-${width}`,
  address: `/brand/tarnivo-header-logo-${width}.webp`,
  width,
  height,
  svg: lockup,
  cutOut: true,
});

export default [logo(768, 258), logo(384, 129)];
