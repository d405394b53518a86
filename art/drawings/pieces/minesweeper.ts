/*
 * Paints one wide sea backdrop: a blue gradient, two glows, two sets of depth lines, then the
 * fades. The fades must come last so that they also cover the lines, and their dark blue is the
 * one the background gradient ends in.
 */
import { glow } from "../../kit/light";
import { blob, box } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { group, type Point } from "../../kit/svg";
import { gamePieces } from "./set";

/** Depth contours around a shoal, as on a sea chart. */
const shoal = (x: number, y: number, reach: number, bend: number) =>
  group(
    {},
    ...[1, 0.78, 0.57, 0.37, 0.19].map((share, i) =>
      stroke(
        blob(
          Array.from({ length: 9 }, (_, k): Point => {
            const angle = (k / 9) * 2 * Math.PI;
            // The radius swings by 17 percent, so a reach of 170 gives an outer line between about
            // 141 and 199. The term with i shifts the bulges a little from line to line.
            const r = reach * share * (1 + 0.17 * Math.sin(k * bend + i * 0.4));
            return [x + r * 1.5 * Math.cos(angle), y + r * Math.sin(angle)];
          }),
          1,
        ),
        "#9fd0f0",
        1.6,
        { opacity: 0.2 + 0.07 * i },
      ),
    ),
  );

/** Fades out the upper and lower edge, because the board is taller than the picture. */
const fade = (top: number, height: number, turn: number) =>
  fill(
    box(0, top, 960, height),
    linear(
      [
        [0, "#0b1a34", 1],
        [1, "#0b1a34", 0],
      ],
      turn,
    ),
  );

export default gamePieces("minesweeper", [
  {
    file: "field-atmosphere.webp",
    size: [960, 540],
    view: [960, 540],
    drawing: group(
      {},
      fill(box(0, 0, 960, 540), linear(["#1d4a78", "#143258", "#0b1a34"], 60)),
      glow(270, 150, 420, "#6fb4ec", 0.42),
      glow(760, 420, 320, "#3f8fb0", 0.3),
      shoal(250, 190, 170, 2.1),
      shoal(730, 340, 190, 3.3),
      fade(0, 150, 90),
      fade(390, 150, -90),
    ),
    full: true,
    quality: 72,
  },
]);
