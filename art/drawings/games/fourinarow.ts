import { ground, lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear } from "../../kit/paint";
import { counter } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const at = [-147, -49, 49, 147];
const holes = at.flatMap((y) => at.map((x) => oval(x, y, 39)));
/** Row by row: the ruby four run down from the upper left. */
const chips = ["R...", "ARA.", "RARA", "AARR"].join("");

export default gameSet({
  id: "fourinarow",
  loading: 3,
  ground: "copper",
  motif: group(
    {},
    ground(0, 206, 230, 34),
    fill(box(-190, -190, 380, 380, 30), "#142454"),
    ...[...chips].map((chip, i) =>
      chip === "."
        ? ""
        : place(
            at[i % 4]!,
            at[Math.floor(i / 4)]!,
            { scale: 0.84 },
            counter(chip === "R" ? "ruby" : "amber"),
          ),
    ),
    lifted(
      6,
      sculpt(
        7,
        fill(
          box(-204, -204, 408, 408, 44) + holes.join(""),
          linear(["#6ea8f5", "#2c62c8", "#1c3f94"], 60),
          { "fill-rule": "evenodd" },
        ),
      ),
    ),
  ),
  loose: [counter("ruby"), counter("amber"), counter("ruby")],
});
