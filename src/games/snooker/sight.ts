import { type PlacementGrid, placementGrid } from "../cue/placement";
import type { BallPosition } from "../cue/tablePhysics";
import { baulkLineY, dRadius, type Hand, snookerTable } from "./snookerTable";

/** What the cue ball can hit in a straight line. */
export interface SnookerSight {
  /** The centre of some ball on can be hit. */
  full: boolean;
  /** Some part of some ball on can be hit. */
  any: boolean;
  /** No ball on can be hit on both edges. */
  snookered: boolean;
  /** The balls that cause this, sorted by id. */
  effective: number[];
}

const REACH = 2 * snookerTable.radius;
/**
 * Rounding tolerances: a ball that is only just touched blocks the way, but one that is reached at
 * the same time as the target doesn't.
 */
const TOUCH = 1e-6;
const TOGETHER = 1e-5;

/** A ball that may block the way. x and y are relative to the cue ball. */
interface Obstacle {
  id: number;
  x: number;
  y: number;
}

export function snookerSight(
  balls: readonly BallPosition[],
  idsOn: readonly number[],
  x: number,
  y: number,
): SnookerSight {
  const sight = { full: false, any: false, snookered: true };
  let effective: number[] | null = null;
  const on = balls.filter(([id]) => idsOn.includes(id));
  const others = balls.filter(([id]) => id !== 0 && !idsOn.includes(id));
  for (const [, ballX, ballY] of on) {
    const [vx, vy] = [ballX - x, ballY - y];
    const far = Math.hypot(vx, vy);
    if (far <= REACH) return { full: true, any: true, snookered: false, effective: [] };
    const ahead = Math.atan2(vy, vx);
    const half = Math.asin(REACH / far);
    const angles = [-half, 0, half];
    const obstacles = others.flatMap(([id, otherX, otherY]): Obstacle[] => {
      const obstacle = { id, x: otherX - x, y: otherY - y };
      const added = anglesAround(obstacle, vx, vy, half);
      if (added) angles.push(...added);
      return added ? [obstacle] : [];
    });
    const blockers = (angle: number) => blockersAt(obstacles, vx, vy, ahead + angle);
    const middle = blockers(0);
    const edges = [...blockers(-half), ...blockers(half)];
    if (middle.length === 0) sight.full = true;
    if (middle.length === 0 || edges.length === 0) sight.any = true;
    if (edges.length === 0) {
      sight.snookered = false;
      effective = [];
    } else {
      const nearest = nearestOf(edges);
      effective = effective === null ? nearest : effective.filter((id) => nearest.includes(id));
    }
    if (!sight.any) {
      angles.sort((one, other) => one - other);
      sight.any = angles
        .slice(1)
        .some((angle, index) => blockers((angle + angles[index]!) / 2).length === 0);
    }
  }
  return { ...sight, effective: (effective ?? []).sort((one, other) => one - other) };
}

/**
 * The angles at which an obstacle may begin or cease to hide the ball at (vx, vy), relative to that
 * ball's direction. Null if it hides no part of it.
 */
function anglesAround({ x, y }: Obstacle, vx: number, vy: number, half: number): number[] | null {
  const far = Math.hypot(x, y);
  if (far > Math.hypot(vx, vy) + 2 * REACH) return null;
  const angleOf = (atX: number, atY: number) =>
    Math.atan2(vx * atY - vy * atX, vx * atX + vy * atY);
  const middle = angleOf(x, y);
  const width = Math.asin(Math.min(1, REACH / Math.max(1, far)));
  if (middle + width < -half || middle - width > half) return null;
  const angles = [middle - width, middle + width];
  const [dx, dy] = [x - vx, y - vy];
  const apart = Math.hypot(dx, dy);
  if (apart > 0 && apart < 2 * REACH) {
    // Where the cue ball would touch both balls at once.
    const aside = Math.sqrt(REACH ** 2 - (apart / 2) ** 2) / apart;
    const [midX, midY] = [vx + dx / 2, vy + dy / 2];
    angles.push(angleOf(midX - dy * aside, midY + dx * aside));
    angles.push(angleOf(midX + dy * aside, midY - dx * aside));
  }
  return angles.filter((angle) => angle > -half && angle < half);
}

/**
 * The obstacles that the cue ball touches before the ball at (vx, vy), when it moves in this
 * direction.
 */
function blockersAt(
  obstacles: readonly Obstacle[],
  vx: number,
  vy: number,
  direction: number,
): Obstacle[] {
  const [ex, ey] = [Math.cos(direction), Math.sin(direction)];
  const travel = vx * ex + vy * ey - Math.sqrt(Math.max(0, REACH ** 2 - (vx * ey - vy * ex) ** 2));
  return obstacles.filter((obstacle) => isBefore(obstacle, ex, ey, travel));
}

function isBefore({ x, y }: Obstacle, ex: number, ey: number, travel: number): boolean {
  const room = REACH ** 2 - (x * ey - y * ex) ** 2;
  const along = x * ex + y * ey;
  return room >= -TOUCH && along > 0 && along - Math.sqrt(Math.max(0, room)) < travel - TOGETHER;
}

function nearestOf(blockers: readonly Obstacle[]): number[] {
  const far = ({ x, y }: Obstacle) => x * x + y * y;
  const least = Math.min(...blockers.map(far));
  return [...new Set(blockers.filter((each) => far(each) === least).map(({ id }) => id))];
}

/** Whether some ball on can be hit on both edges. */
function clearSightFrom(
  balls: readonly BallPosition[],
  idsOn: readonly number[],
  x: number,
  y: number,
): boolean {
  const obstacles = balls
    .filter(([id]) => id !== 0 && !idsOn.includes(id))
    .map(([id, otherX, otherY]): Obstacle => ({ id, x: otherX - x, y: otherY - y }));
  return balls.some(([id, ballX, ballY]) => {
    if (!idsOn.includes(id)) return false;
    const [vx, vy] = [ballX - x, ballY - y];
    const far2 = vx * vx + vy * vy;
    if (far2 <= REACH ** 2) return true;
    const travel = Math.sqrt(far2 - REACH ** 2);
    return [-REACH, REACH].every((side) => {
      const ex = (vx * travel - vy * side) / far2;
      const ey = (vy * travel + vx * side) / far2;
      return !obstacles.some((obstacle) => isBefore(obstacle, ex, ey, travel));
    });
  });
}

export function cueInHandGrid(balls: readonly BallPosition[], hand: Hand | null): PlacementGrid {
  if (hand === "any") return placementGrid(snookerTable, balls, 0, snookerTable.height);
  if (hand !== "d") throw new RangeError("Cue ball is not in hand");
  const middle = snookerTable.width / 2;
  return placementGrid(snookerTable, balls, baulkLineY, baulkLineY + dRadius, (rowY) => {
    const half = Math.floor(Math.sqrt(dRadius ** 2 - (rowY - baulkLineY) ** 2));
    return [middle - half, middle + half];
  });
}

const SPREAD = 8;

/**
 * Whether the next player gets a free ball: no ball on can be hit on both edges. With `inD`, this
 * must be so from each place in the D.
 */
export function freeBallAwarded(
  balls: readonly BallPosition[],
  idsOn: readonly number[],
  inD: boolean,
): boolean {
  if (!inD) {
    const white = balls.find(([id]) => id === 0);
    return white !== undefined && snookerSight(balls, idsOn, white[1], white[2]).snookered;
  }
  const { count, at } = cueInHandGrid(balls, "d");
  const isClear = (index: number) => {
    const { x, y } = at(index);
    return clearSightFrom(balls, idsOn, x, y);
  };
  // Places far apart are tested first, because nearly always one of them is clear.
  for (let part = 0; part <= SPREAD; part += 1) {
    if (isClear(Math.floor(((count - 1) * part) / SPREAD))) return false;
  }
  for (let index = 0; index < count; index += 1) if (isClear(index)) return false;
  return true;
}
