import { type PathPoint, pointTime } from "../recording";
import { deceleration, powerFor } from "../tablePhysics";
import { clampNumber } from "./units";

/**
 * The share of a path that a ball has covered after a share of its time, with constant
 * deceleration.
 */
export function easedFraction(length: number, ticks: number, part: number): number {
  if (length < 1 || ticks <= 0) return part;
  const slowed = Math.min(1, (deceleration * ticks ** 2) / (2 * length));
  return (1 + slowed) * part - slowed * part ** 2;
}

const between = (from: PathPoint, to: PathPoint) => ({
  ticks: pointTime(to) - pointTime(from),
  length: Math.hypot(to[1] - from[1], to[2] - from[2]),
});

/** In table units per tick. */
export function segmentEndSpeed(from: PathPoint, to: PathPoint): number {
  const { ticks, length } = between(from, to);
  if (ticks <= 0 || length < 1) return 0;
  const slowed = Math.min(1, (deceleration * ticks ** 2) / (2 * length));
  return (length * (1 - slowed)) / ticks;
}

/** The cue ball's initial speed, or null if it touched something at once. */
export function launchSpeed([from, to]: readonly PathPoint[]): number | null {
  if (!from || !to || from.length === 4) return null;
  const { ticks, length } = between(from, to);
  return ticks <= 0 || length < 1 ? null : length / ticks + (deceleration * ticks) / 2;
}

export function powerForSpeed(speed: number): number {
  return clampNumber(Math.round(powerFor(speed)), 1, 100);
}
