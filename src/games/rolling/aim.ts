/**
 * What games with rolling and sliding pieces share. Each device plays a shot from its numbers alone, so
 * every formula here is evaluated in the order in which it is written: another order rounds otherwise,
 * and two phones would see two shots.
 */

/** Aims walk once round a square, so that each is a pair of whole numbers: 1024 on each half side. */
export const AIM_COUNT = 8192;
const HALF_SIDE = 1024;

/** The direction of an aim: clockwise from straight up, y growing downwards. */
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

/**
 * How long a point that moves by (vx, vy) takes until it is within `reach` of one that lies (dx, dy)
 * away: 0 when it already is, infinity when it never comes there.
 */
export function reachTime(dx: number, dy: number, vx: number, vy: number, reach: number): number {
  const closing = dx * vx + dy * vy;
  if (closing <= 0) return Number.POSITIVE_INFINITY;
  const gap = dx * dx + dy * dy - reach * reach;
  if (gap <= 0) return 0;
  const aside = dx * vy - dy * vx;
  const depth = reach * reach * (vx * vx + vy * vy) - aside * aside;
  return depth > 0 ? gap / (closing + Math.sqrt(depth)) : Number.POSITIVE_INFINITY;
}

/** The whole part of a root. */
export const isqrt = (value: number) => Math.floor(Math.sqrt(value));
