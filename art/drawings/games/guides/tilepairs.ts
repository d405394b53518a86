import { raised } from "../../../kit/flat";
import { box, oval } from "../../../kit/outline";
import { fill } from "../../../kit/paint";
import { group, place, type Svg } from "../../../kit/svg";
import { lesson, verdict, way } from "./lesson";

const flower = group(
  {},
  ...[0, 60, 120, 180, 240, 300].map((turn) =>
    place(0, 0, { turn }, fill(oval(0, -18, 10, 15), "#e2485a")),
  ),
  fill(oval(0, 0, 9), "#ffc23e"),
);
const bamboo = fill(
  [-18, 0, 18].map((x) => box(x - 6, -34, 12, 30, 5) + box(x - 6, 4, 12, 30, 5)).join(""),
  "#2aa581",
);
const rings = group(
  {},
  ...[-20, 20].map((y) =>
    group({}, fill(oval(0, y, 16), "#3f8fd0"), fill(oval(0, y, 8), "#fff6e2")),
  ),
);

const tile = (column: number, picture: Svg, free = false): Svg =>
  place(
    108 + column * 101,
    170,
    {},
    raised(box(-42, -52, 98, 128, 14), "jade", 5),
    raised(
      box(-50, -64, 98, 128, 14),
      free ? { light: "#fff3b8", base: "#ffd56a", deep: "#a6741a" } : "ivory",
      4,
    ),
    place(0, 0, {}, picture),
  );

export default lesson("tilepairs", {
  // The flowers at both ends of the row are free on one side, so they may be taken as a pair.
  learn: group(
    {},
    tile(0, flower, true),
    tile(1, bamboo),
    tile(2, rings),
    tile(3, bamboo),
    tile(4, rings),
    tile(5, flower, true),
    way([58, 288], [24, 288]),
    way([664, 288], [698, 288]),
    verdict(108, 288, true),
    verdict(613, 288, true),
  ),
});
