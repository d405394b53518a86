import type { Place } from "./units";

/** The animation of a cue. Times are in milliseconds, lengths and positions in board pixels. */
export interface CueStroke {
  power: number;
  aim: number;
  cue: Place;
  /** The time to draw back: 0 for this player's own cue, which is already drawn back. */
  windup: number;
  thrust: number;
  pull: number;
  started: number;
  /** When the cue hits the ball; null until the result of the strike is known. */
  contact: number | null;
}

/** The gap between the cue ball and a resting cue. */
export const TIP_GAP = 6;
const FOLLOW_MS = 210;
const FOLLOW_PX = 16;

/** For harder strikes, the cue draws back longer and thrusts faster. */
export const thrustMs = (power: number) => Math.round(132 - 0.72 * power);
export const windupMs = (power: number) => Math.round(170 + 1.3 * power);
export const pullDistance = (power: number) => (104 * power) / 100;

/**
 * `reach` is the distance from the tip to the cue ball. Returns null when the animation has ended.
 */
export function cueStrokeFrame(
  { windup, thrust, pull }: Pick<CueStroke, "windup" | "thrust" | "pull">,
  elapsed: number,
): { reach: number; alpha: number } | null {
  if (elapsed < windup) {
    return { reach: TIP_GAP + pull * (1 - (1 - elapsed / windup) ** 3), alpha: 1 };
  }
  const thrusting = elapsed - windup;
  if (thrusting < thrust) {
    return { reach: (TIP_GAP + pull) * (1 - (thrusting / thrust) ** 3), alpha: 1 };
  }
  const after = (thrusting - thrust) / FOLLOW_MS;
  if (after >= 1) return null;
  return { reach: -FOLLOW_PX * (1 - (1 - after) ** 2), alpha: 1 - after ** 2 };
}
