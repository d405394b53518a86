import { raised, shade } from "../../../kit/flat";
import { regular } from "../../../kit/outline";
import { fill } from "../../../kit/paint";
import type { ToneName } from "../../../kit/palette";
import { group, type Point } from "../../../kit/svg";
import { goal, lesson, way } from "./lesson";

const R = 62;
const at = (column: number, row: number): Point => [
  150 + (column + (row % 2) / 2) * R * 1.732,
  86 + row * R * 1.5,
];
const tower = ([x, y]: Point, floors: number, tone: ToneName) =>
  group(
    {},
    shade(x + 6, y + 14, 52, 32, 0.7),
    ...Array.from({ length: floors }, (_, i) =>
      raised(regular(x, y - i * 17, 44 - i * 7, 6, 5), tone, 15),
    ),
  );

export default lesson("towers", {
  // A tower of two floors, and the free cell beside it where the next tower can stand.
  learn: group(
    {},
    ...[0, 1, 2].flatMap((row) =>
      [0, 1, 2, 3].map((column) =>
        fill(regular(...at(column, row), R - 4, 6, 5), (column + row) % 2 ? "#33417a" : "#27325f"),
      ),
    ),
    tower(at(3, 0), 1, "copper"),
    tower(at(0, 1), 1, "jade"),
    tower(at(1, 1), 2, "jade"),
    goal(...at(2, 1), 40),
    way([at(1, 1)[0] + 20, at(1, 1)[1] - 44], [at(2, 1)[0] - 10, at(2, 1)[1] - 26], 22),
  ),
});
