import { line, oval } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, type Point } from "../../../kit/svg";
import { runner } from "../../pieces/discs";
import { seats } from "../../pieces/set";
import { arrow, cells, lesson, plate } from "./lesson";

const SIZE = 78;
const at = (column: number, row: number): Point => [
  126 + (column + 0.5) * SIZE,
  24 + (row + 0.5) * SIZE,
];
const body = line(
  [
    [498, 72],
    [440, 120],
    [512, 168],
    [446, 226],
    [500, 296],
  ],
  1.1,
);

export default lesson("snakesladders", {
  // The pawn climbs up a ladder from its foot, and slides down a snake from its head.
  learn: group(
    {},
    plate(116, 14, SIZE * 6 + 20, SIZE * 4 + 20, {
      light: "#d7b978",
      base: "#b49a68",
      deep: "#5a4a2c",
    }),
    cells({ at: [126, 24], columns: 6, rows: 4, size: SIZE }, (x) =>
      x % 2 ? "#34588f" : "#254069",
    ),
    stroke(
      "M196 276L264 66M236 290L304 80M210 234L250 246M226 184L266 196M242 134L282 146M258 84L298 96",
      "#7a4f18",
      15,
    ),
    stroke(
      "M196 276L264 66M236 290L304 80M210 234L250 246M226 184L266 196M242 134L282 146M258 84L298 96",
      "#d99a3a",
      10,
    ),
    stroke(body, "#0c4a3c", 36),
    stroke(body, linear(["#2bb08d", "#1f9b7b"], 70), 29),
    stroke(body, "#7ff0c8", 7, { "stroke-dasharray": "1 22" }),
    fill("M480 44C506 34 536 54 530 80C524 100 488 98 476 82C466 68 468 50 480 44z", "#26a583"),
    fill(oval(498, 62, 8) + oval(516, 70, 8), "#fff"),
    fill(oval(500, 63, 4) + oval(517, 71, 4), "#14233f"),
    arrow([330, 262], [350, 92], -18, "#8fe8a8"),
    arrow([572, 84], [566, 282], 18, "#ff9a90"),
    runner([at(1, 3)[0] - 22, at(1, 3)[1] + 8], 21, seats.red),
  ),
});
