import type { WriteDigit } from "../../../kit/digits";
import { raised } from "../../../kit/flat";
import { box } from "../../../kit/outline";
import { stroke } from "../../../kit/paint";
import type { Tone } from "../../../kit/palette";
import { group, place, type Svg } from "../../../kit/svg";
import { arrow, cells, goal, lesson, plate } from "./lesson";

const WALNUT: Tone = { light: "#a87850", base: "#5f3e29", deep: "#2e1b11" };
/** The same colours as on the table. */
const TONES: Readonly<Record<number, Tone>> = {
  2: { light: "#fbffff", base: "#e5f4f2", deep: "#7f9a98" },
  4: { light: "#d6f6ef", base: "#b5e8de", deep: "#4f8a80" },
};
const tile = (write: WriteDigit, x: number, y: number, value: number): Svg =>
  place(
    x,
    y,
    {},
    raised(box(-46, -46, 92, 92, 16), TONES[value]!, 6),
    place(0, 0, { scale: 0.62 }, write(value, "#161a2c")),
  );
const row = (y: number) =>
  group(
    {},
    plate(104, y - 60, 424, 120, WALNUT, 24),
    stroke(box(104, y - 60, 424, 120, 24), "#d7b978", 2.5, { opacity: 0.7 }),
    cells(
      { at: [114, y - 50], columns: 4, rows: 1, size: 101, gap: 8, round: 16 },
      () => "#3d281c",
    ),
  );

export default lesson("duel2048", {
  // Two tiles with the same number merge into one with their sum.
  learn: (write) =>
    group(
      {},
      row(96),
      tile(write, 265, 96, 2),
      tile(write, 467, 96, 2),
      arrow([316, 96], [408, 96]),
      arrow([600, 110], [600, 250], -24),
      row(258),
      goal(467, 258, 58),
      tile(write, 467, 258, 4),
    ),
});
