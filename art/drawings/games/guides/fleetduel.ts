import { bead } from "../../../kit/flat";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, place } from "../../../kit/svg";
import { cells, lesson, plate, verdict } from "./lesson";

const SIZE = 78;

export default lesson("fleetduel", {
  // A ship lies on three squares of the sea, in line with the grid.
  learn: group(
    {},
    plate(116, 14, SIZE * 6 + 20, SIZE * 4 + 20, "night"),
    cells({ at: [126, 24], columns: 6, rows: 4, size: SIZE }, (x, y) =>
      y === 1 && x > 0 && x < 4 ? "#7fc4f0" : "#2f78bc",
    ),
    stroke(
      "M150 224q14-12 28 0t28 0M430 74q14-12 28 0t28 0M470 300q14-12 28 0t28 0",
      "#bfe6fb",
      5,
      { opacity: 0.6 },
    ),
    place(
      126 + SIZE * 2.5,
      24 + SIZE * 1.5,
      {},
      fill("M-108-26H60C92-24 108-10 114 0C108 10 92 24 60 26H-108Q-116 0-108-26z", "#060a1c", {
        opacity: 0.35,
      }),
      fill(
        "M-108-30H60C92-28 108-14 114-4C108 6 92 20 60 22H-108Q-116-4-108-30z",
        linear(["#ffffff", "#a9b8d6", "#5a6a96"], 80),
      ),
      fill("M-70-18H30Q44-4 30 10H-70z", linear(["#dfe6f2", "#7f8fb8"], 80)),
      bead(-44, -4, 11, "ruby"),
      bead(-8, -4, 11, "ruby"),
      stroke("M24-4H66", "#4a5a80", 8),
    ),
    verdict(126 + SIZE * 4.02, 24 + SIZE * 1.02, true, 0.9),
  ),
});
