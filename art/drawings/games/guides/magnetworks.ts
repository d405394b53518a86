import { group } from "../../../kit/svg";
import pieces from "../../pieces/magnetworks";
import { cells, goal, lesson, plate, tablePieces, way } from "./lesson";

const piece = tablePieces(pieces);

export default lesson(
  "magnetworks",
  {
    // The robot pushes a crate onto the marked dock.
    learn: group(
      {},
      plate(50, 74, 620, 220, "steel"),
      cells({ at: [60, 84], columns: 6, rows: 2, size: 100 }, (_, y) =>
        y ? "#5a6a96" : "#6a7aa8",
      ),
      piece("magnetworks/dock", [410, 134], 94),
      goal(410, 134, 36),
      piece("magnetworks/robot", [182, 130], 92),
      piece("magnetworks/crate", [310, 134], 92),
      way([266, 56], [414, 56]),
      piece("magnetworks/part", [510, 234], 74),
    ),
  },
  pieces,
);
