import { fill } from "../../../kit/paint";
import { group, type Point } from "../../../kit/svg";
import { face } from "./dice";
import { burst, goal, lesson, piece, plate, verdict, way } from "./lesson";

const R = 23;
/** Points that stand side by side on the lower edge, numbered from the left. */
function points(left: number, count: number, bottom = 322, height = 196) {
  const x = (index: number) => left + (index + 0.5) * 52;
  const at = (index: number, level = 0): Point => [x(index), bottom - R - level * R * 1.9];
  return {
    at,
    board: group(
      {},
      plate(left - 16, bottom - height - 34, count * 52 + 32, height + 46, "walnut", 14),
      fill(`M${left} ${bottom - height - 20}h${count * 52}V${bottom}H${left}z`, "#4a2818"),
      ...Array.from({ length: count }, (_, i) =>
        fill(
          `M${left + i * 52 + 3} ${bottom}L${x(i)} ${bottom - height}L${left + i * 52 + 49} ${bottom}z`,
          i % 2 ? "#b8404a" : "#ecd0a0",
        ),
      ),
    ),
  };
}

const row = points(60, 9);
const before = points(44, 5);
const after = points(416, 5);
const entry = points(200, 6);

export default lesson("backgammon", {
  // One checker uses both dice: first three points, then two.
  learn: group(
    {},
    row.board,
    face(612, 120, 78, 3),
    face(612, 224, 78, 2),
    piece(...row.at(1), R, "ivory"),
    piece(...row.at(1, 1), R, "ivory"),
    goal(...row.at(4), R),
    goal(...row.at(6), R),
    way([row.at(1)[0] + 6, 230], [row.at(4)[0] - 6, row.at(4)[1] - 26], 40),
    way([row.at(4)[0] + 10, row.at(4)[1] - 30], [row.at(6)[0] - 4, row.at(6)[1] - 26], 26),
  ),
  // Before: a lone dark checker stands on a point. After: the pale one is there, the dark one is out.
  hit: group(
    {},
    before.board,
    after.board,
    piece(...before.at(0), R, "ivory"),
    piece(...before.at(3), R, "ebony"),
    way(
      [before.at(0)[0] + 8, before.at(0)[1] - 28],
      [before.at(3)[0] - 4, before.at(3)[1] - 28],
      40,
    ),
    way([328, 200], [392, 200]),
    burst(...after.at(3), 38, "#ffc23e"),
    piece(...after.at(3), R, "ivory"),
    way([after.at(3)[0], after.at(3)[1] - 32], [after.at(3)[0] + 4, 62], 0, "#ff9a90"),
    piece(after.at(3)[0] + 4, 34, R, "ebony"),
  ),
  // From the bar a checker may enter on a free point, but not where two rivals stand.
  bar: group(
    {},
    entry.board,
    plate(84, 80, 72, 254, "walnut", 14),
    piece(120, 130, R, "ivory"),
    piece(...entry.at(1), R, "ebony"),
    piece(...entry.at(1, 1), R, "ebony"),
    verdict(entry.at(1)[0], entry.at(1, 3)[1] + 10, false, 0.9),
    goal(...entry.at(4), R),
    verdict(entry.at(4)[0], entry.at(4, 3)[1] + 10, true, 0.9),
    way([144, 120], [entry.at(4)[0] - 8, entry.at(4)[1] - 32], 74),
    face(606, 150, 74, 2),
    face(606, 246, 74, 5),
  ),
});
