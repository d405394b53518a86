import { ground, lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear } from "../../kit/paint";
import { counter } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const columns = [-3, -2, -1, 0, 1, 2, 3].map((x) => x * 56);
const rows = [-2.5, -1.5, -0.5, 0.5, 1.5, 2.5].map((y) => y * 56);
const holes = rows.flatMap((y) => columns.map((x) => oval(x, y, 23.5)));
/** Rows from top to bottom. The four red chips (R) form a diagonal from the upper left. */
const chips = [".......", "..R....", "..AR...", "..RAR..", ".AARAR.", ".RAARA."];

export default gameSet({
  id: "fourinarow",
  loading: 3,
  ground: "copper",
  motif: group(
    {},
    ground(0, 190, 230, 34),
    fill(box(-198, -170, 396, 340, 26), "#142454"),
    ...chips.flatMap((row, y) =>
      [...row].map((chip, x) =>
        chip === "."
          ? ""
          : place(columns[x]!, rows[y]!, { scale: 0.5 }, counter(chip === "R" ? "ruby" : "amber")),
      ),
    ),
    lifted(
      6,
      sculpt(
        7,
        fill(
          box(-212, -184, 424, 368, 38) + holes.join(""),
          linear(["#6ea8f5", "#2c62c8", "#1c3f94"], 60),
          { "fill-rule": "evenodd" },
        ),
      ),
    ),
  ),
  loose: [counter("ruby"), counter("amber"), counter("ruby")],
});
