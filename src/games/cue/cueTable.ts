import type { Wall } from "../rolling/walls";
import type { CueTableSpec } from "./tablePhysics";

/**
 * The opening of a pocket. Its jaws leave the cushion line `from` units beside the pocket's middle,
 * and end `to` units beside it and `back` units behind the line.
 */
interface Mouth {
  from: number;
  to: number;
  back: number;
}

interface CueTableSizes extends Pick<CueTableSpec, "radius" | "pocketRadius" | "maxId"> {
  corner: Mouth;
  middle: Mouth;
}

const WIDTH = 36000;
const HEIGHT = 72000;
const MIDDLE = HEIGHT / 2;

type Point = readonly [x: number, y: number];

/** One cushion: a jaw, the long face, and the other jaw. */
const cushion = (...points: readonly [Point, Point, Point, Point]): Wall[] =>
  points.slice(1).map((point, index): Wall => [...points[index]!, ...point]);

export function cueTable({ corner, middle, ...sizes }: CueTableSizes): CueTableSpec {
  const { from, to, back } = corner;
  const [right, bottom] = [WIDTH, HEIGHT];
  // The edges of the middle pockets, from top to bottom.
  const [above, jawAbove] = [MIDDLE - middle.from, MIDDLE - middle.to];
  const [jawBelow, below] = [MIDDLE + middle.to, MIDDLE + middle.from];
  return {
    ...sizes,
    width: WIDTH,
    height: HEIGHT,
    pockets: [
      [0, 0],
      [right, 0],
      [right, MIDDLE],
      [right, bottom],
      [0, bottom],
      [0, MIDDLE],
    ],
    cushions: [
      cushion([-back, to], [0, from], [0, above], [-middle.back, jawAbove]),
      cushion([-middle.back, jawBelow], [0, below], [0, bottom - from], [-back, bottom - to]),
      cushion(
        [to, bottom + back],
        [from, bottom],
        [right - from, bottom],
        [right - to, bottom + back],
      ),
      cushion(
        [right + back, bottom - to],
        [right, bottom - from],
        [right, below],
        [right + middle.back, jawBelow],
      ),
      cushion([right + middle.back, jawAbove], [right, above], [right, from], [right + back, to]),
      cushion([right - to, -back], [right - from, 0], [from, 0], [to, -back]),
    ].flat(),
  };
}
