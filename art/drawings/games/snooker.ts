/*
 * Draws six red balls in a wooden triangle, with three other balls as loose pieces. The frame is
 * one triangle stroked three times, and the balls are laid over it from the reds list.
 */
import { ground } from "../../kit/light";
import { polygon } from "../../kit/outline";
import { stroke } from "../../kit/paint";
import { ball } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** Six red balls, the back row first. */
const reds = [
  [-104, -84],
  [0, -92],
  [104, -84],
  [-54, 4],
  [54, 4],
  [0, 98],
] as const;

/**
 * Each stroke of the frame is narrower and a little higher than the one before, with top edges at
 * -142, -146 and -150, which makes the wood look raised. A ball brings its own shadow, so the
 * order of reds lets nearer balls cover the shadows behind them.
 */
export default gameSet({
  id: "snooker",
  loading: 1,
  ground: "felt",
  motif: group(
    {},
    stroke(
      polygon(
        [
          [-196, -142],
          [196, -142],
          [0, 206],
        ],
        40,
      ),
      "#3f2118",
      26,
    ),
    stroke(
      polygon(
        [
          [-196, -146],
          [196, -146],
          [0, 200],
        ],
        40,
      ),
      "#cf9655",
      18,
    ),
    stroke(
      polygon(
        [
          [-196, -150],
          [196, -150],
          [0, 195],
        ],
        40,
      ),
      "#ffe2b0",
      4,
      { opacity: 0.8 },
    ),
    ...reds.map(([x, y]) =>
      group({}, ground(x + 8, y + 42, 58, 22), place(x, y, { scale: 1.04 }, ball("ruby"))),
    ),
  ),
  loose: [ball("rose"), ball("ivory"), ball("ebony")],
});
