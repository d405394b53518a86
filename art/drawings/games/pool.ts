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
    ground(-120, 20, 84, 24),
    place(-122, -56, { scale: 1.5 }, ball("amber", { spot: true })),
    ground(128, 14, 84, 24),
    place(126, -62, { scale: 1.5 }, ball("ivory", { stripe: "ruby", spot: true })),
    ground(10, 176, 150, 40),
    place(4, 46, { scale: 2.72, turn: -8 }, ball("ebony", { spot: true })),
    place(-130, 186, { turn: -24, scale: 1.15 }, cue),
  ),
  loose: [
    ball("ruby", { spot: true }),
    ball("ivory", { stripe: "jade", spot: true }),
    ball("plum", { spot: true }),
  ],
});
