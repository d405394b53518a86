import type { Place } from "./units";

/** A cue on its way to the white. Times are in milliseconds, places in board pixels. */
export interface CueStroke {
  power: number;
  aim: number;
  cue: Place;
  /** Drawing back; a player's own cue is drawn back already. */
  windup: number;
  thrust: number;
  /** How far the cue is drawn back. */
  pull: number;
  started: number;
  /** When the white leaves; null while nobody knows yet what became of the strike. */
  contact: number | null;
}

/** Between the white and a cue that waits. */
export const TIP_GAP = 6;
const FOLLOW_MS = 210;
const FOLLOW_PX = 16;

/** The harder the strike, the longer the cue draws back and the faster it comes. */
export const thrustMs = (power: number) => Math.round(132 - 0.72 * power);
export const windupMs = (power: number) => Math.round(170 + 1.3 * power);
export const pullDistance = (power: number) => (104 * power) / 100;

/** How far the tip is from the white so long after the stroke began; null once the cue has gone. */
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
