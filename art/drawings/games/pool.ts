import { ground } from "../../kit/light";
import { polygon } from "../../kit/outline";
import { fill, linear } from "../../kit/paint";
import { ball } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const cue = group(
  {},
  fill(
    polygon(
      [
        [-420, 24],
        [-420, -24],
        [60, -9],
        [60, 9],
      ],
      4,
    ),
    linear(["#f3cd93", "#cf9655", "#6a3a20"], 90),
  ),
  fill(
    polygon(
      [
        [60, -9],
        [60, 9],
        [84, 8.5],
        [84, -8.5],
      ],
      2,
    ),
    linear(["#fffaf0", "#b99a78"], 90),
  ),
  fill(
    polygon(
      [
        [84, -8.5],
        [84, 8.5],
        [95, 7],
        [95, -7],
      ],
      3,
    ),
    "#3f8fd0",
  ),
);

export default gameSet({
  id: "pool",
  loading: 1,
  ground: "sky",
  motif: group(
    {},
    ground(-118, -40, 84, 24),
    place(-120, -112, { scale: 1.4 }, ball("amber", { spot: true })),
    ground(132, -30, 84, 24),
    place(130, -106, { scale: 1.4 }, ball("ivory", { stripe: "ruby", spot: true })),
    ground(10, 44, 110, 30),
    place(6, -48, { scale: 1.86, turn: -8 }, ball("ebony", { spot: true })),
    place(-26, 176, { turn: -24, scale: 1.15 }, cue),
    ground(124, 184, 90, 26),
    place(120, 108, { scale: 1.5 }, ball({ light: "#ffffff", base: "#f6ecd8", deep: "#a89878" })),
  ),
  loose: [
    ball("ruby", { spot: true }),
    ball("ivory", { stripe: "jade", spot: true }),
    ball("plum", { spot: true }),
  ],
});
