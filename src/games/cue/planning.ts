import {
  aimOf,
  type BallPosition,
  type CueTableSpec,
  deceleration,
  powerFor,
} from "./tablePhysics";

/** A way to pot a ball. A lower cost means a better chance. */
export interface PotPlan {
  cost: number;
  target: number;
  pocket: number;
  aim: number;
  power: number;
}

const BLOCKED_COST = 150_000;
/** Below this cosine of the cut angle, a ball can hardly be potted. */
const THIN_CUT = 0.15;
const THIN_COST = 90_000;
const CUT_COST = 55_000;

/** Plans for each target and pocket, cheapest first. */
export function potPlans(
  table: CueTableSpec,
  balls: readonly BallPosition[],
  targets: readonly number[],
): PotPlan[] {
  const cue = balls.find(([id]) => id === 0);
  if (!cue) return [];
  const reach = 2 * table.radius;
  const plans = balls
    .filter(([id]) => targets.includes(id))
    .flatMap(([target, x, y]) =>
      table.pockets.map(([px, py], pocket): PotPlan => {
        const way = Math.max(1, Math.hypot(px - x, py - y));
        const ux = (px - x) / way;
        const uy = (py - y) / way;
        const ghostX = x - reach * ux;
        const ghostY = y - reach * uy;
        const dx = ghostX - cue[1];
        const dy = ghostY - cue[2];
        const approach = Math.max(1, Math.hypot(dx, dy));
        const cosine = (dx * ux + dy * uy) / approach;
        const blocked =
          pathBlocked(table, balls, cue[1], cue[2], ghostX, ghostY, target) ||
          pathBlocked(table, balls, x, y, px, py, target);
        return {
          cost:
            approach +
            1.25 * way +
            CUT_COST * (1 - cosine) +
            (blocked ? BLOCKED_COST : 0) +
            (cosine < THIN_CUT ? THIN_COST : 0),
          target,
          pocket,
          aim: aimOf(dx, dy),
          power: powerForDistance(approach, way, cosine),
        };
      }),
    );
  return plans.sort((one, other) => one.cost - other.cost);
}

/** Plans of this cost or more have almost no chance. */
const HOPELESS_COST = 90_000;

/** The chance to pot the next ball, 0 to 1. */
export function rateLeave(
  table: CueTableSpec,
  balls: readonly BallPosition[],
  targets: readonly number[],
): number {
  const [easiest] = potPlans(table, balls, targets);
  return easiest ? 1 - Math.min(1, easiest.cost / HOPELESS_COST) : 0;
}

export interface WayToBall {
  id: number;
  dx: number;
  dy: number;
  way: number;
}

/** Sorted by distance, nearest first. */
export const waysTo = (
  balls: readonly BallPosition[],
  targets: readonly number[],
  [, x, y]: BallPosition,
): WayToBall[] =>
  balls
    .filter(([id]) => targets.includes(id))
    .map(([id, ballX, ballY]) => {
      const [dx, dy] = [ballX - x, ballY - y];
      return { id, dx, dy, way: Math.hypot(dx, dy) || 1 };
    })
    .sort((one, other) => one.way - other.way || one.id - other.id);

/** An aim that passes the ball's centre at a distance of `side` ball diameters. */
export function aimBeside({ radius }: CueTableSpec, { dx, dy, way }: WayToBall, side: number) {
  const aside = (side * 2 * radius) / way;
  return aimOf(dx - dy * aside, dy + dx * aside);
}

export function pathBlocked(
  table: CueTableSpec,
  balls: readonly BallPosition[],
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  skipId: number,
): boolean {
  const dx = x1 - x0;
  const dy = y1 - y0;
  const length2 = Math.max(1, dx * dx + dy * dy);
  return balls.some(([id, x, y]) => {
    if (id === 0 || id === skipId) return false;
    const along = Math.min(1, Math.max(0, ((x - x0) * dx + (y - y0) * dy) / length2));
    return Math.hypot(x - x0 - along * dx, y - y0 - along * dy) < 2 * table.radius;
  });
}

/**
 * The power with which the cue ball reaches the target and sends it into the pocket, with some
 * reserve.
 */
export function powerForDistance(cueDistance: number, potDistance: number, cosine: number): number {
  const needed = Math.sqrt(2 * deceleration * (potDistance + 2500) * 1.3);
  const handed = needed / Math.max(0.25, 0.96 * cosine);
  const speed = Math.sqrt(handed ** 2 + 2 * deceleration * cueDistance);
  return Math.min(100, Math.max(1, Math.ceil(powerFor(speed))));
}
