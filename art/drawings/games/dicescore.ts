/*
 * Shows a leather cup tipped over with three dice in front of it. The cup is built from the back
 * forwards: body, stitching, rim, then a smaller dark oval that leaves the rim visible around the
 * opening. Motif order matters as well, since the dice must come after the cup to lie in front.
 */
import { ground, lifted, sculpt } from "../../kit/light";
import { oval } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { die } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** A leather cup lying on its side, its mouth towards the lower left. */
const cup = group(
  {},
  sculpt(
    16,
    fill(
      "M-84-108C-40-128 130-104 150-78C172-46 172 46 150 78C130 104-40 128-84 108z",
      linear(["#d98a58", "#8f4a2c", "#4a2016"], 80),
    ),
  ),
  stroke("M96-100C122-50 122 50 96 100", "#ffd9a0", 5, {
    "stroke-dasharray": "12 11",
    opacity: 0.8,
  }),
  sculpt(5, fill(oval(-84, 0, 46, 112), linear(["#f0b27c", "#a05a34"], 80))),
  fill(oval(-84, 0, 34, 96), linear(["#1c0c14", "#6a3020"], 20)),
);

/**
 * The turn of -32 swings the cup's mouth, drawn at the left, down to about -15, -11.
 */
export default gameSet({
  id: "dicescore",
  loading: 1,
  ground: "ruby",
  motif: group(
    {},
    ground(70, 60, 190, 60),
    place(66, -62, { turn: -32, scale: 1.14 }, cup),
    lifted(9, place(-104, 6, { scale: 1.16, turn: -14 }, die([3, 1], "amber"))),
    lifted(9, place(-112, 128, { scale: 1.34, turn: 8 }, die([5, 6]))),
    lifted(9, place(34, 116, { scale: 1.5, turn: -6 }, die([6, 5]))),
  ),
  loose: [die([6, 5]), die([2, 3], "amber"), die([4, 6])],
});
