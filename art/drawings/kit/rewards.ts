/** Gems in different amounts, and chests. */
import { lifted, polish, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, skin } from "../../kit/paint";
import { gem } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { chest, pouch } from "../../kit/treasure";
import { smallPictures } from "./set";

/**
 * Repeats one lifted jade gem at different places, scales and angles to show growing amounts, then
 * exports the results with two chests. The case and the sets below rely on paint order to put gems
 * inside or in front of a container.
 */
const stone = (x: number, y: number, scale: number, turn = 0) =>
  lifted(3, place(x, y, { scale, turn }, gem("jade")));

/**
 * The front is painted after the gems and hides what falls below y 2. The lid reaches down to y
 * 10, so the two overlap without a gap.
 */
const jewelCase = group(
  {},
  sculpt(6, fill(box(-74, -74, 148, 84, 16), linear(["#7d6bc9", "#453a8c"], 60))),
  fill(box(-60, -62, 120, 66, 9), linear(["#ffe3e0", "#c9607c"], 90)),
  stone(-36, -16, 0.62, -8),
  stone(36, -16, 0.62, 8),
  stone(0, -22, 0.78),
  sculpt(7, fill(box(-80, 2, 160, 68, 16), linear(["#a594ee", "#453a8c"], 60))),
  polish(3, fill(box(-80, 2, 160, 12, 5), skin("brass"))),
  polish(4, fill(oval(0, 30, 17), skin("brass"))),
);

/**
 * The single gem has its own call because it is rendered at 96 pixels. In `gem-pouch`, two stones
 * precede the pouch and one follows it.
 */
export default [
  ...smallPictures(
    { group: "reward", size: 96 },
    { gem: place(0, 2, { scale: 1.66 }, gem("jade")) },
  ),
  ...smallPictures(
    { group: "reward", file: (name) => (name === "chest" ? "reward-chest" : name) },
    {
      "gem-handful": group(
        {},
        stone(-42, 26, 0.86, -14),
        stone(42, 26, 0.86, 14),
        stone(0, -24, 1),
      ),
      "gem-pouch": group(
        {},
        stone(-26, -56, 0.6, -10),
        stone(24, -58, 0.64, 12),
        place(0, 14, { scale: 0.9 }, pouch()),
        stone(48, 54, 0.54, 10),
      ),
      "gem-case": jewelCase,
      "gem-chest": place(0, 14, {}, chest({ open: true })),
      chest: chest({ wood: "ruby" }),
    },
  ),
];
