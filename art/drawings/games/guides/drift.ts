import { box, oval } from "../../../kit/outline";
import { fill, stroke } from "../../../kit/paint";
import { group } from "../../../kit/svg";
import pieces from "../../pieces/drift";
import { arrow, lesson, tablePieces } from "./lesson";

const bend = "M120 400V250Q120 120 260 120H760";

const piece = tablePieces(pieces);

export default lesson(
  "drift",
  {
    // The car slides through the bend with its tail swinging out.
    learn: group(
      {},
      fill(box(0, 0, 720, 360), "#125e3f"),
      stroke(bend, "#ecd5ae", 156),
      stroke(bend, "#262b35", 144),
      stroke(bend, "#e8e3d8", 5, { "stroke-dasharray": "26 24", opacity: 0.5 }),
      stroke("M84 330C84 230 110 160 176 132M140 330C138 250 160 200 210 170", "#0a0d14", 10, {
        opacity: 0.65,
      }),
      fill(oval(130, 194, 24) + oval(104, 226, 19) + oval(96, 258, 13), "#f4f6ff", {
        opacity: 0.55,
      }),
      piece("drift/car-1", [206, 142], 76, { turn: 78 }),
      arrow([310, 118], [470, 118]),
    ),
  },
  pieces,
);
