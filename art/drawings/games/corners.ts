/*
 * Lays coloured pieces on a four by four board and lights up the point where two pieces of one
 * colour meet corner to corner. Pieces and board share one grid, counted in cells from the upper
 * left, so a cell such as 2, 1 means the same place for both. The motif then shifts the whole grid
 * to centre it on the origin.
 */
import { glow, lifted, sculpt } from "../../kit/light";
import { box, star } from "../../kit/outline";
import { fill, linear } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/**
 * The shift of -204 in the motif is half of 4 × 102, and the frame's 428 is that width plus 10 on
 * both sides. These numbers are written out, so they must change along with this one.
 */
const SIDE = 102;

/** A piece made of square studs. `cells` are counted from its upper left corner. */
const piece = (tone: ToneName, cells: readonly (readonly [number, number])[]) => {
  const { light, base } = toneOf(tone);
  // Each base square is 1 larger on every side, so neighbouring cells overlap by 2 and show no
  // seam. They are sculpted in one call, to be shaded as one piece. The lighter studs are set 16
  // in and go on top.
  return group(
    {},
    sculpt(
      8,
      ...cells.map(([x, y]) => fill(box(x * SIDE - 1, y * SIDE - 1, SIDE + 2, SIDE + 2, 12), base)),
    ),
    ...cells.map(([x, y]) =>
      fill(box(x * SIDE + 16, y * SIDE + 16, SIDE - 32, SIDE - 32, 14), linear([light, base], 60), {
        opacity: 0.85,
      }),
    ),
  );
};

const board = Array.from({ length: 16 }, (_, i) =>
  fill(box((i % 4) * SIDE + 4, Math.floor(i / 4) * SIDE + 4, SIDE - 8, SIDE - 8, 10), "#1b2a5e", {
    opacity: 0.55,
  }),
);

/**
 * The glow and star sit at 204, 204, where ruby cells 1, 1 and 2, 2 touch only by their corners.
 * The loose pieces span two cells, 204 × 0.5 = 102, so -51 centres them.
 */
export default gameSet({
  id: "corners",
  loading: 3,
  ground: "stone",
  motif: place(
    -204,
    -204,
    {},
    lifted(10, sculpt(6, fill(box(-10, -10, 428, 428, 34), linear(["#5570b8", "#26397c"], 60)))),
    ...board,
    lifted(
      7,
      piece("ruby", [
        [0, 0],
        [0, 1],
        [1, 1],
      ]),
    ),
    lifted(
      7,
      piece("ruby", [
        [2, 2],
        [2, 3],
        [3, 3],
      ]),
    ),
    lifted(
      7,
      piece("amber", [
        [2, 0],
        [3, 0],
        [3, 1],
      ]),
    ),
    lifted(
      7,
      piece("sky", [
        [0, 3],
        [1, 3],
      ]),
    ),
    glow(2 * SIDE, 2 * SIDE, 78, "#fff3c0", 0.95),
    fill(star(2 * SIDE, 2 * SIDE, 34, 11, 4), "#fffdf2"),
  ),
  loose: [
    place(
      -51,
      -51,
      { scale: 0.5 },
      piece("ruby", [
        [0, 0],
        [0, 1],
        [1, 1],
      ]),
    ),
    place(
      -51,
      -51,
      { scale: 0.5 },
      piece("sky", [
        [0, 0],
        [1, 0],
        [1, 1],
      ]),
    ),
    place(
      -51,
      -51,
      { scale: 0.5 },
      piece("amber", [
        [0, 0],
        [1, 0],
        [0, 1],
        [1, 1],
      ]),
    ),
  ],
});
