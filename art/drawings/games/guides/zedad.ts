import { bead, raised } from "../../../kit/flat";
import { blob, box, oval } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, place, type Svg } from "../../../kit/svg";
import { lesson, verdict } from "./lesson";

const SIZE = 118;
const earth = (column: number, row: number, canal: string): Svg =>
  place(
    92 + column * SIZE + SIZE / 2,
    62 + row * SIZE + SIZE / 2,
    {},
    raised(box(-56, -56, 112, 112, 14), "sand", 6),
    stroke(canal, "#174b64", 40, { "stroke-linecap": "butt" }),
    stroke(canal, "#48ded4", 26, { "stroke-linecap": "butt" }),
    stroke(canal, "#a3fff7", 8, { "stroke-linecap": "butt", opacity: 0.7 }),
  );
const cypress = (x: number, y: number, scale: number): Svg =>
  place(
    x,
    y,
    { scale },
    fill(box(-5, -12, 10, 16, 3), "#6e3a20"),
    fill(
      blob(
        [
          [0, -110],
          [17, -64],
          [20, -30],
          [0, -6],
          [-20, -30],
          [-17, -64],
        ],
        0.9,
      ),
      linear(["#5fbe92", "#12594a"], 60),
    ),
  );

export default lesson("zedad", {
  // Water runs from the spring through two tiles into a garden.
  learn: group(
    {},
    earth(0, 1, "M0 0H56"),
    bead(151, 239, 34, "sky"),
    stroke(oval(151, 239, 37), "#d9a648", 7),
    earth(1, 1, "M-56 0H56"),
    earth(2, 1, "M-56 0Q0 0 0-56"),
    earth(2, 0, "M0 56Q0 0 56 0"),
    raised(box(452, 40, 180, 164, 30), "leaf", 8),
    stroke("M446 121H500", "#48ded4", 26),
    cypress(546, 132, 0.9),
    cypress(506, 182, 0.8),
    cypress(590, 178, 0.86),
    verdict(616, 56, true),
  ),
});
