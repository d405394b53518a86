import { digit } from "../../../kit/digits";
import { raised } from "../../../kit/flat";
import { box } from "../../../kit/outline";
import type { ToneName } from "../../../kit/palette";
import { group, place, type Svg } from "../../../kit/svg";
import { cells, goal, lesson, plate, way } from "./lesson";

const tile = (x: number, y: number, value: number, tone: ToneName): Svg =>
  place(
    x,
    y,
    {},
    raised(box(-46, -46, 92, 92, 16), tone, 6),
    place(0, 0, { scale: 0.62 }, digit(value, tone === "ivory" ? "#6e3a20" : "#fffaf0")),
  );
const row = (y: number) =>
  group(
    {},
    plate(104, y - 60, 424, 120, "walnut", 24),
    cells(
      { at: [114, y - 50], columns: 4, rows: 1, size: 101, gap: 8, round: 16 },
      () => "#6a4030",
    ),
  );

export default lesson("duel2048", {
  // Two tiles with the same number slide together and become one with their sum.
  learn: group(
    {},
    row(96),
    tile(265, 96, 2, "ivory"),
    tile(467, 96, 2, "ivory"),
    way([316, 96], [408, 96]),
    way([600, 110], [600, 250], -24),
    row(258),
    goal(467, 258, 58),
    tile(467, 258, 4, "amber"),
  ),
});
