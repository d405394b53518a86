import { fill } from "../../../kit/paint";
import { group, type Point } from "../../../kit/svg";
import pieces from "../../pieces/backgammon";
import { face } from "./dice";
import { arrow, burst, goal, lesson, plate, tablePieces, verdict } from "./lesson";

const R = 23;
const piece = tablePieces(pieces);
const red = (place: Point) => piece("backgammon/checker-0", place, R * 2.2);
const blue = (place: Point) => piece("backgammon/checker-1", place, R * 2.2);

/** A quarter of the board: six points on its lower or upper edge, counted from the left. */
function quarter(left: number, { pitch = 52, isUpper = false } = {}) {
  const [bottom, height] = [322, 196];
  const x = (index: number) => left + (index + 0.5) * pitch;
  const width = 6 * pitch;
  /** Distance from the edge on which the points stand. */
  const y = (away: number) => (isUpper ? bottom - height - 20 + away : bottom - away);
  return {
    at: (index: number, level = 0): Point => [x(index), y(R + level * R * 1.9)],
    board: group(
      {},
      plate(left - 16, bottom - height - 34, width + 32, height + 46, "walnut", 14),
      fill(`M${left} ${bottom - height - 20}h${width}V${bottom}H${left}z`, "#1d3d52"),
      ...Array.from({ length: 6 }, (_, i) =>
        fill(
          `M${left + i * pitch + 3} ${y(0)}L${x(i)} ${y(height * 0.86)}L${left + (i + 1) * pitch - 3} ${y(0)}z`,
          (i % 2 === 0) === isUpper ? "#343437" : "#ead9b0",
        ),
      ),
    ),
  };
}

const row = quarter(110, { pitch: 60 });
const before = quarter(408, { pitch: 46 });
const after = quarter(76, { pitch: 46 });
const entry = quarter(200, { isUpper: true });
/** The bar is beside the points. A checker that was hit waits on it. */
const bar = (x: number) => plate(x - 30, 92, 60, 242, "walnut", 12);

export default lesson(
  "backgammon",
  {
    // One checker uses both dice: first three points, then two.
    learn: group(
      {},
      row.board,
      face(582, 132, 84, 3),
      face(582, 244, 84, 2),
      red(row.at(0)),
      red(row.at(0, 1)),
      goal(...row.at(3), R),
      goal(...row.at(5), R),
      arrow([row.at(0)[0] + 6, 230], [row.at(3)[0] - 6, row.at(3)[1] - 26], 40),
      arrow([row.at(3)[0] + 10, row.at(3)[1] - 30], [row.at(5)[0] - 4, row.at(5)[1] - 26], 26),
    ),
    // Before, on the right: a single blue checker. After, on the left: red stands there and blue is
    // on the bar.
    hit: group(
      {},
      before.board,
      after.board,
      bar(32),
      red(before.at(0)),
      blue(before.at(3)),
      arrow(
        [before.at(0)[0] + 8, before.at(0)[1] - 28],
        [before.at(3)[0] - 4, before.at(3)[1] - 28],
        40,
      ),
      arrow([404, 66], [330, 66]),
      burst(...after.at(3), 38, "#ffc23e"),
      red(after.at(3)),
      arrow([after.at(3)[0] - 6, after.at(3)[1] - 34], [44, 196], -34, "#ff9a90"),
      blue([32, 218]),
    ),
    // A checker on the bar can enter on a free point, but not where two opponents stand. Points are
    // counted from the far end: a two leads to the last point but one, a five to the second one
    // from the bar.
    bar: group(
      {},
      entry.board,
      plate(84, 80, 72, 254, "walnut", 14),
      red([120, 250]),
      blue(entry.at(4)),
      blue(entry.at(4, 1)),
      verdict(entry.at(4)[0], entry.at(4, 3)[1] + 6, false, 0.9),
      goal(...entry.at(1), R),
      verdict(entry.at(1)[0], entry.at(1, 3)[1] + 6, true, 0.9),
      arrow([148, 244], [entry.at(1)[0] - 10, entry.at(1)[1] + 30], -30),
      face(606, 150, 74, 2),
      face(606, 246, 74, 5),
    ),
  },
  pieces,
);
