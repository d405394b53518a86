/** Persian digits as round strokes, 60 wide and 100 high around 0,0: for games that are about numbers. */
import { stroke } from "./paint";
import type { Svg } from "./svg";

const strokes = [
  "M0-6A14 14 0 1 0 0 22A14 14 0 1 0 0-6",
  "M-10-42Q4-10 4 44",
  "M-20-42Q-6-10-6 44M-20-42C-16-12 22-12 22-42",
  "M-26-42Q-12-10-12 44M-26-42C-24-14 2-14 2-40C4-14 28-14 28-42",
  "M-18-42Q-6-10-6 44M24-40C-2-46-10-20 8-14C14-12 20-12 26-14M-12-8C-2 6 14 6 26 2",
  "M0-42C-16-14-32 12-26 30C-20 46-4 40 0 24C4 40 20 46 26 30C32 12 16-14 0-42Z",
  "M22-40C-14-44-24-18-8-10C0-6 12-8 20-14C2 2-14 20-20 44",
  "M-28-40Q-6 0 0 42Q6 0 28-40",
  "M-28 42Q-6 2 0-40Q6 2 28 42",
  "M14-22A16 16 0 1 0-18-22A16 16 0 1 0 14-22Q14 14 20 44",
];

/** One digit in a paint; `sculpt` it for a body. */
export const digit = (value: number, paint: string, width = 13): Svg =>
  stroke(strokes[value]!, paint, width);
