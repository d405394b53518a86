import { wrapAngle } from "./bike";

/*
 * Recorded rides, shown as ghosts in later races. Each sample is three integers, so that the rides
 * of twenty courses fit into a small save.
 */

export interface GhostPose {
  x: number;
  y: number;
  angle: number;
}

export const GHOST_SECONDS = 0.25;
export const MAX_GHOST_SAMPLES = 360;

const VALUES = 3;
const PLACE_SCALE = 10;
const ANGLE_SCALE = 100;
/**
 * Consecutive samples further apart than this are before and after a respawn, and are not
 * interpolated.
 */
const JUMP_METRES = 8;
/** Tolerance for the rounding errors of summed time steps. */
const ROUNDING = 1e-9;

/** Number of samples in a ride of this length. */
export function ghostSampleCount(elapsed: number): number {
  return Math.min(MAX_GHOST_SAMPLES, Math.floor(elapsed / GHOST_SECONDS + ROUNDING));
}

/** Adds a sample if one is due. */
export function recordGhost(line: number[], elapsed: number, { x, y, angle }: GhostPose): void {
  if (line.length >= VALUES * ghostSampleCount(elapsed)) return;
  line.push(
    Math.round(x * PLACE_SCALE),
    Math.round(y * PLACE_SCALE),
    Math.round(angle * ANGLE_SCALE),
  );
}

/** Validates a saved ride on a course with this finish. */
export function isGhostLine(values: unknown, finish: number): values is number[] {
  if (!Array.isArray(values) || values.length % VALUES !== 0) return false;
  if (values.length > VALUES * MAX_GHOST_SAMPLES) return false;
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

/** Interpolated position of the ghost; null after its finish. */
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
    const isCutShort = count === MAX_GHOST_SAMPLES && bestTime > MAX_GHOST_SAMPLES * GHOST_SECONDS;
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
