import { box } from "../../../kit/outline";
import { fill, linear } from "../../../kit/paint";
import { group } from "../../../kit/svg";
import pieces from "../../pieces/magnetworks";
import { arrow, cells, lesson, tablePieces } from "./lesson";

const piece = tablePieces(pieces);

export default lesson(
  "magnetworks",
  {
    // The robot pushes a crate onto the marked dock.
    learn: group(
      {},
      fill(box(0, 0, 720, 360), linear(["#2c5273", "#1d3a60"], 90)),
      // Walls all around a dark floor.
      ...[0, 1, 2, 3, 4, 5, 6, 7].flatMap((column) =>
        [30, 338].map((y) => piece("magnetworks/wall", [10 + column * 100, y], 100)),
      ),
      cells({ at: [60, 84], columns: 6, rows: 2, size: 100, round: 6 }, () => "#121826"),
      ...[134, 234].flatMap((y) => [10, 710].map((x) => piece("magnetworks/wall", [x, y], 100))),
      piece("magnetworks/dock", [410, 134], 94),
      piece("magnetworks/robot", [182, 130], 92),
      piece("magnetworks/crate", [310, 134], 92),
      arrow([330, 70], [424, 70]),
      piece("magnetworks/part", [510, 234], 74),
    ),
  },
  pieces,
);
