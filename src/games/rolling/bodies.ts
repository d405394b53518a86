/**
 * What games with rolling and sliding pieces share. Each device plays a shot from its numbers alone, so
 * every formula here is evaluated in the order in which it is written: another order rounds otherwise,
 * and two phones would see two shots.
 */

/** A board's unit has so many fine units; pieces in motion lie on whole ones. */
export const FINE = 256;
/** A tick has so many substeps. Velocities are in fine units a substep. */
export const SUBSTEPS = 4;
/** Moments within a substep are counted back from its end, in such parts. */
export const PARTS = 1024;

/** The pieces of a running shot: one place each in every list. All numbers are whole. */
export interface Bodies {
  readonly x: Float64Array;
  readonly y: Float64Array;
  readonly vx: Float64Array;
  readonly vy: Float64Array;
  /** In units of the board. */
  readonly radius: Float64Array;
  /** What does not move is neither advanced nor slowed, and is only met by others. */
  readonly moving: Uint8Array;
}

/** Pieces at rest. */
export function createBodies(places: readonly { x: number; y: number; radius: number }[]): Bodies {
  return {
    x: Float64Array.from(places, ({ x }) => x * FINE),
    y: Float64Array.from(places, ({ y }) => y * FINE),
    vx: new Float64Array(places.length),
    vy: new Float64Array(places.length),
    radius: Float64Array.from(places, ({ radius }) => radius),
    moving: new Uint8Array(places.length),
  };
}

/** Moves a piece on by some parts of a substep, or back where there are fewer than none. */
export function moveOn({ x, y, vx, vy }: Bodies, body: number, parts: number): void {
  x[body]! += Math.trunc((vx[body]! * parts) / PARTS);
  y[body]! += Math.trunc((vy[body]! * parts) / PARTS);
}

/** Takes `friction` from a speed. False when it is too slow to go on; it then stays as it was. */
export function applyFriction({ vx, vy }: Bodies, body: number, friction: number): boolean {
  const x = vx[body]!;
  const y = vy[body]!;
  const speed = isqrt(x * x + y * y);
  const slower = speed - friction;
  if (slower <= 0) return false;
  vx[body] = Math.trunc((x * slower) / speed);
  vy[body] = Math.trunc((y * slower) / speed);
  return true;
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
