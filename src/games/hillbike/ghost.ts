import { wrapAngle } from "./bike";

/*
 * The line of a ride, from which a faint rider is drawn in later ones: three whole numbers a sample,
 * so that twenty of them stay small in a save.
 */

export interface GhostPose {
  x: number;
  y: number;
  angle: number;
}

export const GHOST_SECONDS = 0.25;
export const MOST_GHOST_SAMPLES = 360;

const VALUES = 3;
const PLACE_SCALE = 10;
const ANGLE_SCALE = 100;
/** Two samples farther apart than this lie before and after a fall. */
const JUMP_METRES = 8;
/** So many steps never add up to the exact sum. */
const ROUNDING = 1e-9;

/** How many samples a ride of so many seconds has. */
export function ghostSampleCount(elapsed: number): number {
  return Math.min(MOST_GHOST_SAMPLES, Math.floor(elapsed / GHOST_SECONDS + ROUNDING));
}

/** Takes down where the rider is, if a sample is due. */
export function recordGhost(line: number[], elapsed: number, { x, y, angle }: GhostPose): void {
  if (line.length >= VALUES * ghostSampleCount(elapsed)) return;
  line.push(
    Math.round(x * PLACE_SCALE),
    Math.round(y * PLACE_SCALE),
    Math.round(angle * ANGLE_SCALE),
  );
}

/** Whether a saved list can be the line of a ride on a course with this finish. */
export function isGhostLine(values: unknown, finish: number): values is number[] {
  if (!Array.isArray(values) || values.length % VALUES !== 0) return false;
  if (values.length > VALUES * MOST_GHOST_SAMPLES) return false;
  const ranges = [
    [-6 * PLACE_SCALE, (finish + 41) * PLACE_SCALE],
    [-1200, 1200],
    [-314, 314],
  ] as const;
  return values.every((value, at) => {
    const [least, most] = ranges[(at % VALUES) as 0 | 1 | 2];
    return Number.isInteger(value) && value >= least && value <= most;
  });
}

/** Where the ghost is after so many seconds, or null once it has finished. */
export function ghostPose(
  line: readonly number[],
  bestTime: number,
  elapsed: number,
): GhostPose | null {
  const count = Math.floor(line.length / VALUES);
  if (count === 0 || elapsed >= bestTime) return null;
  const at = elapsed / GHOST_SECONDS - 1;
  if (at <= 0) return sampleAt(line, 0);
  const index = Math.floor(at);
  if (index >= count - 1) {
    const isCutShort =
      count === MOST_GHOST_SAMPLES && bestTime > MOST_GHOST_SAMPLES * GHOST_SECONDS;
    return isCutShort ? null : sampleAt(line, count - 1);
  }
  const before = sampleAt(line, index);
  const after = sampleAt(line, index + 1);
  const part = at - index;
  if (Math.hypot(after.x - before.x, after.y - before.y) > JUMP_METRES) {
    return part < 0.5 ? before : after;
  }
  return {
    x: before.x + (after.x - before.x) * part,
    y: before.y + (after.y - before.y) * part,
    angle: wrapAngle(before.angle + wrapAngle(after.angle - before.angle) * part),
  };
}

function sampleAt(line: readonly number[], index: number): GhostPose {
  const [x = 0, y = 0, angle = 0] = line.slice(index * VALUES, (index + 1) * VALUES);
  return { x: x / PLACE_SCALE, y: y / PLACE_SCALE, angle: angle / ANGLE_SCALE };
}
