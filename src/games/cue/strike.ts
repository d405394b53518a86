import { fields, integer, where } from "@/core/checks";
import { AIM_COUNT } from "../rolling/aim";

export type Strike = {
  /** The direction, as an index for `aimVector`. */
  aim: number;
  /** 1 to 100. */
  power: number;
  /**
   * How far above the ball's middle the tip hits, −8 to 8. Above the middle gives follow, below it
   * draw.
   */
  follow: number;
  /** How far beside the middle the tip hits, −8 to 8. The point must lie on the ball's face. */
  side: number;
};

const POWERS = 100;
const EDGE = 8;
/**
 * All points where the tip can hit, row by row from below. `first` is the index of a row's first
 * point, `width` how far the row extends to each side.
 */
const ROWS = Array.from({ length: 2 * EDGE + 1 }, (_, row) => ({
  follow: row - EDGE,
  width: Math.floor(Math.sqrt(EDGE ** 2 - (row - EDGE) ** 2)),
  first: 0,
}));
let points = 0;
for (const row of ROWS) {
  row.first = points;
  points += 2 * row.width + 1;
}
const POINTS = points;

/** The number of different strikes: `encodeStrike` returns 0 to `strikeCount - 1`. */
export const strikeCount = AIM_COUNT * POWERS * POINTS;

const isAnywhere = fields({
  aim: integer(0, AIM_COUNT - 1),
  power: integer(1, POWERS),
  follow: integer(-EDGE, EDGE),
  side: integer(-EDGE, EDGE),
});
/** Accepts only strikes that hit the ball's face. */
export const isStrike = where(
  isAnywhere,
  ({ follow, side }) => Math.abs(side) <= ROWS[follow + EDGE]!.width,
);

export function encodeStrike(strike: Strike): number {
  if (!isStrike(strike)) throw new RangeError("Invalid strike");
  const { aim, power, follow, side } = strike;
  const row = ROWS[follow + EDGE]!;
  return (aim * POWERS + power - 1) * POINTS + row.first + side + row.width;
}

export function decodeStrike(index: number): Strike {
  if (!Number.isInteger(index) || index < 0 || index >= strikeCount) {
    throw new RangeError("Invalid strike index");
  }
  const point = index % POINTS;
  const shot = Math.floor(index / POINTS);
  const row = ROWS.findLast(({ first }) => first <= point)!;
  return {
    aim: Math.floor(shot / POWERS),
    power: (shot % POWERS) + 1,
    follow: row.follow,
    side: point - row.first - row.width,
  };
}
