/** The four pegs and the marks of an answer, seen from above. */
import { raised } from "../../kit/flat";
import { box, oval, polygon } from "../../kit/outline";
import { stroke } from "../../kit/paint";
import { group, type Svg } from "../../kit/svg";
import { seats } from "./set";

export type Peg = "circle" | "triangle" | "square" | "diamond";

/** About 74 wide, centred on 0,0. */
export const pegs: Record<Peg, Svg> = {
  circle: raised(oval(0, 0, 34), seats.red, 6),
  triangle: raised(
    polygon(
      [
        [0, -37],
        [38, 29],
        [-38, 29],
      ],
      8,
    ),
    seats.blue,
    6,
  ),
  square: raised(box(-31, -31, 62, 62, 9), seats.green, 6),
  diamond: raised(
    polygon(
      [
        [0, -41],
        [38, 0],
        [0, 41],
        [-38, 0],
      ],
      8,
    ),
    seats.yellow,
    6,
  ),
};

/** A square for a peg in the right place, a ring for one that belongs elsewhere. */
export const marks = {
  exact: raised(box(-14, -14, 28, 28, 6), "brass", 3),
  elsewhere: group(
    {},
    stroke(oval(0, 0, 12), "#3a1c10", 10),
    stroke(oval(0, 0, 12), "#fff6e2", 6.5),
  ),
};
