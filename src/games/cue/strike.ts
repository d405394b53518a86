import { fields, where, whole } from "@/core/checks";
import { AIM_COUNT } from "../rolling/aim";

/** How the cue meets the white. */
export type Strike = {
  /** Where to, as an aim of `aimVector`. */
  aim: number;
  /** 1 to 100. */
  power: number;
  /** How far above its middle the white is struck, −8 to 8: above it follows, below it draws back. */
  follow: number;
  /** How far beside its middle; both together stay on the face of the ball. */
  side: number;
};

const POWERS = 100;
const EDGE = 8;
/** The face of the white, row by row from below: where each row begins, and how far it goes aside. */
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

/** Every strike there is has a number below this one. */
export const strikeCount = AIM_COUNT * POWERS * POINTS;

const isAnywhere = fields({
  aim: whole(0, AIM_COUNT - 1),
  power: whole(1, POWERS),
  follow: whole(-EDGE, EDGE),
  side: whole(-EDGE, EDGE),
});
/** Whether a move names a strike that meets the face of the ball. */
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
