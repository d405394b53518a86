import { box } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group } from "../../../kit/svg";
import pieces from "../../pieces/fleetduel";
import { cells, lesson, tablePieces, verdict } from "./lesson";

const SIZE = 78;
const piece = tablePieces(pieces);

export default lesson(
  "fleetduel",
  {
    // A ship covers three squares, in line with the grid.
    learn: group(
      {},
      fill(box(120, 18, SIZE * 6 + 12, SIZE * 4 + 12, 14), linear(["#2f8f90", "#134d58"], 55)),
      cells({ at: [126, 24], columns: 6, rows: 4, size: SIZE, gap: 1.5, round: 2 }, (x, y) =>
        y === 1 && x > 0 && x < 4
          ? "#4db5aa"
          : (x + y) % 2
            ? "rgb(9 42 52 / 0.3)"
            : "rgb(9 42 52 / 0.16)",
      ),
      stroke(
        [1, 2, 3, 4, 5].map((line) => `M${126 + line * SIZE} 24v${4 * SIZE}`).join("") +
          [1, 2, 3].map((line) => `M126 ${24 + line * SIZE}h${6 * SIZE}`).join(""),
        "#cdeefa",
        2.5,
        { opacity: 0.7 },
      ),
      stroke(
        box(120, 18, SIZE * 6 + 12, SIZE * 4 + 12, 14),
        linear(["#ffffff", "#a9bbda", "#566a94"], 45),
        9,
      ),
      stroke(
        "M150 224q14-12 28 0t28 0M430 74q14-12 28 0t28 0M470 300q14-12 28 0t28 0",
        "#a8ecdc",
        5,
        { opacity: 0.6 },
      ),
      piece("fleetduel/ship-3", [126 + SIZE * 2.5, 24 + SIZE * 1.5], SIZE * 3 - 6),
      verdict(126 + SIZE * 4.02, 24 + SIZE * 1.02, true, 0.9),
    ),
  },
  pieces,
);
