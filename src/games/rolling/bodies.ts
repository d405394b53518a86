/**
 * Shared by games with rolling or sliding pieces. Every device simulates a shot from the same input
 * and must get identical results, so don't reorder arithmetic operations: it would change the
 * rounding.
 */

/** Fine units per board unit. Positions of moving pieces are integers in fine units. */
export const FINE = 256;
/** Substeps per tick. Velocities are in fine units per substep. */
export const SUBSTEPS = 4;
/** Times within a substep are counted back from its end, in 1/1024 of a substep. */
export const PARTS = 1024;

/** The pieces of a running shot, as parallel arrays. All values are integers. */
export interface Bodies {
  readonly x: Float64Array;
  readonly y: Float64Array;
  readonly vx: Float64Array;
  readonly vy: Float64Array;
  /** In board units. */
  readonly radius: Float64Array;
  /** 1 for moving pieces. Others are skipped by movement and friction, but can be hit. */
  readonly moving: Uint8Array;
}

/** Creates pieces at rest. */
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

/** Moves a piece by `parts` / `PARTS` of a substep; negative values move it back. */
export function advanceBody({ x, y, vx, vy }: Bodies, body: number, parts: number): void {
  x[body]! += Math.trunc((vx[body]! * parts) / PARTS);
  y[body]! += Math.trunc((vy[body]! * parts) / PARTS);
}

/** Reduces the speed by `friction`. Returns false and changes nothing if the piece would stop. */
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
 * Returns the time until a point moving at (vx, vy) is within `reach` of a point at (dx, dy): 0 if
 * it already is, `Infinity` if it moves away or misses.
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

/** Rounds the square root down. */
export const isqrt = (value: number) => Math.floor(Math.sqrt(value));
