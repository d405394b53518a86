import { glow, lifted, mould } from "../../kit/light";
import { polygon, star } from "../../kit/outline";
import { fill } from "../../kit/paint";
import { group, place } from "../../kit/svg";
import { cutGem } from "../pieces/gems";
import { gameSet } from "./set";

const SCALE = 2.1;
const cut = (kind: Parameters<typeof cutGem>[0]) =>
  mould(3, place(0, 0, { scale: SCALE }, cutGem(kind)));
const red = cut("diamond");
const blue = cut("hexagon");
const green = cut("triangle");
const gold = cut("octagon");
const sparkle = (x: number, y: number, r: number) =>
  group({}, glow(x, y, r * 2.2, "#ffffff", 0.7), fill(star(x, y, r, r * 0.22, 4), "#fff"));

export default gameSet({
  id: "match3",
  loading: 4,
  ground: "plum",
  motif: group(
    {},
    glow(0, 4, 260, "#ffb0a0", 0.75),
    lifted(6, place(-142, -146, {}, blue)),
    lifted(6, place(0, -146, {}, gold)),
    lifted(6, place(142, -146, {}, green)),
    lifted(6, place(-142, 150, {}, green)),
    lifted(6, place(0, 150, {}, blue)),
    lifted(6, place(142, 150, {}, gold)),
    fill(
      polygon(
        [
          [-220, -72],
          [220, -72],
          [220, 78],
          [-220, 78],
        ],
        60,
      ),
      "#fff0d8",
      { opacity: 0.22 },
    ),
    ...[-146, 0, 146].map((x) => lifted(9, place(x, 0, { scale: 1.1 }, red))),
    sparkle(-196, -52, 24),
    sparkle(72, -58, 30),
    sparkle(196, 60, 22),
  ),
  loose: [red, blue, gold],
});
