import { AIM_COUNT, aimVector } from "../rolling/aim";
import { type Bodies, FINE, isqrt, PARTS, reachTime, SUBSTEPS } from "../rolling/bodies";
import { sweepWalls, type Wall } from "../rolling/walls";

/**
 * The geometry of a table, in table units. x grows to the right, y towards the end where the cue
 * ball breaks.
 */
export interface CueTableSpec {
  readonly width: number;
  readonly height: number;
  readonly radius: number;
  /** A ball is potted when its centre comes this close to the pocket's centre. */
  readonly pocketRadius: number;
  /** Ball ids run from 0 (the cue ball) to `maxId`. */
  readonly maxId: number;
  readonly pockets: readonly (readonly [x: number, y: number])[];
  readonly cushions: readonly Wall[];
}

/** A ball at rest, in whole table units. */
export type BallPosition = [id: number, x: number, y: number];

/**
 * The cue ball's initial speed in table units per tick: `slowest` at power 1, `fastest` at power
 * 100.
 */
export const powerCurve = { slowest: 70, fastest: 2600, curve: 33 } as const;
/** Friction, in fine units per substep². `deceleration` is the same in table units per tick². */
export const FRICTION = 40;
export const deceleration = (FRICTION * SUBSTEPS ** 2) / FINE;

/** The aim for a direction vector of any length. A zero vector gives aim 0. */
export function aimOf(dx: number, dy: number): number {
  const longest = Math.max(Math.abs(dx), Math.abs(dy));
  if (longest === 0) return 0;
  // `+ 0` turns -0 into 0.
  const x = Math.round((1024 * dx) / longest) + 0;
  const y = Math.round((1024 * dy) / longest) + 0;
  const aim = y === -1024 ? x : x === 1024 ? 2048 + y : y === 1024 ? 4096 - x : 6144 - y;
  return (aim + AIM_COUNT) % AIM_COUNT;
}

/** Returns the ball's initial speed in fine units per substep. */
export function launchBall(bodies: Bodies, ball: number, aim: number, power: number): number {
  const [dx, dy] = aimVector(aim);
  const length = isqrt(dx * dx + dy * dy);
  const { slowest, fastest, curve } = powerCurve;
  const gain = (fastest - slowest) * (power - 1) * (power + curve - 1);
  const perTick = slowest + Math.trunc(gain / (99 * (99 + curve)));
  const speed = Math.trunc((perTick * FINE) / SUBSTEPS);
  bodies.vx[ball] = Math.trunc((speed * dx) / length);
  bodies.vy[ball] = Math.trunc((speed * dy) / length);
  bodies.moving[ball] = 1;
  return speed;
}

/** The power for an initial speed in table units per tick. The result is not rounded. */
export function powerFor(speed: number): number {
  const { slowest, fastest, curve } = powerCurve;
  const gain = (Math.max(0, speed - slowest) * 99 * (99 + curve)) / (fastest - slowest);
  return (2 - curve + Math.sqrt((curve - 2) ** 2 + 4 * (curve - 1 + gain))) / 2;
}

export interface TableHit {
  /** In substeps from the start of the move. */
  at: number;
  pocket: number | null;
  nx: number;
  ny: number;
}

/**
 * The first pocket or cushion that a ball reaches within `span` substeps. If two are equally near,
 * the earlier in the list wins, and pockets win over cushions.
 */
export function sweepTable(
  table: CueTableSpec,
  x0: number,
  y0: number,
  vx: number,
  vy: number,
  span: number,
  x1 = x0 + vx * span,
  y1 = y0 + vy * span,
): TableHit | null {
  const { width, height, radius, pocketRadius, pockets, cushions } = table;
  const right = Math.max(x0, x1);
  const left = Math.min(x0, x1);
  const top = Math.min(y0, y1);
  const bottom = Math.max(y0, y1);
  if (Math.min(left, width - right, top, height - bottom) > pocketRadius) return null;

  let best = Number.POSITIVE_INFINITY;
  let pocket: number | null = null;
  for (let index = 0; index < pockets.length; index += 1) {
    const [px, py] = pockets[index]!;
    const dx = px - x0;
    const dy = py - y0;
    const inside = dx * dx + dy * dy <= pocketRadius * pocketRadius;
    const time = inside ? 0 : reachTime(dx, dy, vx, vy, pocketRadius);
    if (time > span || time >= best) continue;
    best = time;
    pocket = index;
  }
  const cushion = sweepWalls(cushions, radius, x0, y0, vx, vy, x1, y1, span, best);
  if (cushion) return { at: cushion.at, pocket: null, nx: cushion.nx, ny: cushion.ny };
  return pocket === null ? null : { at: best, pocket, nx: 0, ny: 0 };
}

/**
 * What a ball hits in the last `window` parts of the current substep. Expects it at the end of that
 * substep.
 */
export function sweepBody(
  table: CueTableSpec,
  { x, y, vx, vy }: Bodies,
  ball: number,
  window: number,
): (TableHit & { back: number }) | null {
  const velocityX = vx[ball]! / FINE;
  const velocityY = vy[ball]! / FINE;
  const span = window / PARTS;
  const endX = x[ball]! / FINE;
  const endY = y[ball]! / FINE;
  const hit = sweepTable(
    table,
    endX - velocityX * span,
    endY - velocityY * span,
    velocityX,
    velocityY,
    span,
    endX,
    endY,
  );
  return hit && { ...hit, back: window - Math.floor(hit.at * PARTS) };
}

/**
 * Reverses the speed against the cushion and keeps 75 % of it. Side spin turns some of it into
 * speed along the cushion.
 */
export function bounceOffCushion(
  { vx, vy }: Bodies,
  ball: number,
  nx: number,
  ny: number,
  side: number,
): void {
  const into = vx[ball]! * nx + vy[ball]! * ny;
  const scale = 100 * (nx * nx + ny * ny);
  vx[ball]! -= Math.trunc((into * (175 * nx + 3 * side * ny)) / scale);
  vy[ball]! -= Math.trunc((into * (175 * ny - 3 * side * nx)) / scale);
}

/**
 * The cue ball is placed on a grid of this step, so that a placement can be stored as a small
 * number.
 */
export const PLACE_STEP = 100;
const isOnGrid = (at: number) => Number.isInteger(at) && at % PLACE_STEP === 0;

/** Whether the cue ball may be placed there. Touching another ball is allowed. */
export function placementLegal(
  { width, height, radius, pocketRadius, pockets }: CueTableSpec,
  balls: readonly BallPosition[],
  x: number,
  y: number,
): boolean {
  const distance2 = (otherX: number, otherY: number) => (otherX - x) ** 2 + (otherY - y) ** 2;
  return (
    isOnGrid(x) &&
    isOnGrid(y) &&
    x >= radius &&
    x <= width - radius &&
    y >= radius &&
    y <= height - radius &&
    pockets.every(([px, py]) => distance2(px, py) > pocketRadius ** 2) &&
    balls.every(([id, bx, by]) => id === 0 || distance2(bx, by) >= (2 * radius) ** 2)
  );
}
