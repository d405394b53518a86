/**
 * Directions are points on the edge of a square with 8192 points, so that both coordinates are
 * integers.
 */
export const AIM_COUNT = 8192;
const HALF_SIDE = 1024;

/** Aim 0 points up; higher values turn clockwise. The y axis points down. */
export function aimVector(aim: number): [dx: number, dy: number] {
  if (!Number.isInteger(aim) || aim < 0 || aim >= AIM_COUNT) throw new RangeError("Invalid aim");
  const along = aim % HALF_SIDE;
  switch (Math.floor(aim / HALF_SIDE)) {
    case 0:
      return [along, -HALF_SIDE];
    case 1:
      return [HALF_SIDE, along - HALF_SIDE];
    case 2:
      return [HALF_SIDE, along];
    case 3:
      return [HALF_SIDE - along, HALF_SIDE];
    case 4:
      return [-along, HALF_SIDE];
    case 5:
      return [-HALF_SIDE, HALF_SIDE - along];
    case 6:
      return [-HALF_SIDE, -along];
    default:
      return [along - HALF_SIDE, -HALF_SIDE];
  }
}
