import { bead, raised, shade } from "../../../kit/flat";
import { box, oval } from "../../../kit/outline";
import { fill, stroke } from "../../../kit/paint";
import { group, place } from "../../../kit/svg";
import { cells, goal, lesson, plate, way } from "./lesson";

const robot = group(
  {},
  shade(0, 46, 44, 12),
  fill(box(-34, 34, 24, 14, 6) + box(10, 34, 24, 14, 6), "#2b3152"),
  raised(box(-38, -42, 76, 78, 22), "sky", 6),
  fill(box(-26, -28, 52, 36, 12), "#14234f"),
  fill(oval(-11, -10, 6, 8) + oval(11, -10, 6, 8), "#a8fff0"),
  stroke("M38 0H54M54-16V16", "#dfe6f2", 9),
);
const crate = group(
  {},
  raised(box(-40, -40, 80, 80, 9), "oak", 7),
  stroke(box(-30, -30, 60, 60, 4), "#82502a", 6),
  stroke("M-28-28L28 28", "#82502a", 8),
);

export default lesson("magnetworks", {
  // The robot pushes a crate onto the marked dock.
  learn: group(
    {},
    plate(50, 74, 620, 220, "steel"),
    cells({ at: [60, 84], columns: 6, rows: 2, size: 100 }, (_, y) => (y ? "#5a6a96" : "#6a7aa8")),
    cells({ at: [360, 84], columns: 1, rows: 1, size: 100 }, () => "#8f5a34"),
    goal(410, 134, 36),
    place(178, 132, {}, robot),
    place(294, 130, {}, crate),
    way([266, 56], [414, 56]),
    bead(510, 234, 17, "brass"),
  ),
});
