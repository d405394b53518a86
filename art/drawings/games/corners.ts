import { lifted, sculpt } from "../../kit/light";
import { box } from "../../kit/outline";
import { fill, linear } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const SIDE = 68;

/** A piece made of square studs; cells count from the piece's upper left. */
const piece = (tone: ToneName, cells: readonly (readonly [number, number])[]) => {
  const { light, base } = toneOf(tone);
  return group(
    {},
    sculpt(
      5,
      ...cells.map(([x, y]) => fill(box(x * SIDE - 1, y * SIDE - 1, SIDE + 2, SIDE + 2, 7), base)),
    ),
    ...cells.map(([x, y]) =>
      fill(box(x * SIDE + 12, y * SIDE + 12, SIDE - 24, SIDE - 24, 9), linear([light, base], 60), {
        opacity: 0.85,
      }),
    ),
  );
};

const board = Array.from({ length: 36 }, (_, i) =>
  fill(box((i % 6) * SIDE + 4, Math.floor(i / 6) * SIDE + 4, SIDE - 8, SIDE - 8, 10), "#1b2a5e", {
    opacity: 0.55,
  }),
);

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
        [1, 0],
        [0, 2],
      ]),
    ),
    lifted(
      7,
      piece("amber", [
        [2, 2],
        [3, 2],
        [3, 3],
        [2, 3],
      ]),
    ),
    lifted(
      7,
      piece("jade", [
        [4, 4],
        [5, 4],
        [5, 5],
        [5, 3],
      ]),
    ),
    lifted(
      7,
      piece("sky", [
        [4, 0],
        [5, 0],
        [4, 1],
      ]),
    ),
    lifted(
      7,
      piece("plum", [
        [0, 5],
        [1, 5],
        [1, 4],
        [2, 5],
      ]),
    ),
  ),
  loose: [
    place(
      -51,
      -51,
      { scale: 0.75 },
      piece("ruby", [
        [0, 0],
        [0, 1],
        [1, 1],
      ]),
    ),
    place(
      -51,
      -51,
      { scale: 0.75 },
      piece("sky", [
        [0, 0],
        [1, 0],
        [1, 1],
      ]),
    ),
    place(
      -51,
      -51,
      { scale: 0.75 },
      piece("amber", [
        [0, 0],
        [1, 0],
        [0, 1],
        [1, 1],
      ]),
    ),
  ],
});
