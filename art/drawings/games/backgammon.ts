/*
 * Builds a square wooden board in the middle of the picture, with its pieces laid over it. The
 * triangles are computed once as a flat list and spread into the board's lifted group, so they
 * share its shadow. The counters and dice follow as separate lifted layers, inside the group that
 * tilts the whole motif by -9 degrees.
 */
import { lifted, sculpt } from "../../kit/light";
import { box, polygon } from "../../kit/outline";
import { fill, linear, matter } from "../../kit/paint";
import { counter, die } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/**
 * Six columns 60 apart, with a triangle 54 wide at each end. Tips stop 14 from the middle line,
 * leaving a gap of 28. Adding 1 for the upper side flips the parity: in the first column the lower
 * triangle gets 0 and is red, the upper gets 1 and is pale. Neighbours and facing triangles
 * therefore differ.
 */
const points = [-150, -90, -30, 30, 90, 150].flatMap((x, i) =>
  [1, -1].map((side) =>
    fill(
      polygon(
        [
          [x - 27, side * 176],
          [x + 27, side * 176],
          [x, side * 14],
        ],
        5,
      ),
      (i + (side > 0 ? 0 : 1)) % 2
        ? linear(["#ffe0a8", "#d49a55"], 90)
        : linear(["#b3382e", "#6d1c22"], 90),
    ),
  ),
);

/**
 * The counters sit on columns of the board, x -90 and 90, and step 62 towards the middle: ivory at
 * y 142, 80 and 18, ebony at -142 and -80.
 */
export default gameSet({
  id: "backgammon",
  loading: 3,
  ground: "copper",
  motif: group(
    { transform: "rotate(-9)" },
    lifted(
      12,
      sculpt(7, fill(box(-208, -208, 416, 416, 30), matter("walnut"))),
      fill(box(-182, -182, 364, 364, 12), linear(["#3f2118", "#5d3322"], 60)),
      ...points,
    ),
    ...[0, 1, 2].map((i) => lifted(6, place(-90, 142 - i * 62, { scale: 0.66 }, counter("ivory")))),
    ...[0, 1].map((i) => lifted(6, place(90, -142 + i * 62, { scale: 0.66 }, counter("ebony")))),
    lifted(12, place(52, 76, { scale: 1.28, turn: 14 }, die([6, 5]))),
    lifted(12, place(-30, -50, { scale: 1.12, turn: -10 }, die([6, 3]))),
  ),
  loose: [counter("ivory"), die([6, 5]), counter("ebony")],
});
