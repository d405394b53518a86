import { reachTime } from "./bodies";

/** A straight wall segment. The vector (y2 − y1, x1 − x2) points into the playing area. */
export type Wall = readonly [x1: number, y1: number, x2: number, y2: number, ...more: number[]];

export interface WallTouch {
  /** In substeps from the start of the movement. */
  at: number;
  /** The surface normal, pointing into the playing area; not normalized. */
  nx: number;
  ny: number;
  /**
   * The index of the wall, and which of its end points was hit; −1 if the contact is between them.
   */
  wall: number;
  end: -1 | 0 | 1;
}

/**
 * Returns the first wall that a round piece touches on its way from (x0, y0) to (x1, y1) within
 * `span` substeps, or null if there is no contact before `latest`. In case of a tie, the first wall
 * in the list wins.
 */
export function sweepWalls(
  walls: readonly Wall[],
  radius: number,
  x0: number,
  y0: number,
  vx: number,
  vy: number,
  x1: number,
  y1: number,
  span: number,
  latest: number,
): WallTouch | null {
  const left = Math.min(x0, x1);
  const right = Math.max(x0, x1);
  const top = Math.min(y0, y1);
  const bottom = Math.max(y0, y1);
  let best = latest;
  let nx = 0;
  let ny = 0;
  let wall = -1;
  let end: WallTouch["end"] = -1;
  for (let index = 0; index < walls.length; index += 1) {
    const [fromX, fromY, toX, toY] = walls[index]!;
    if (right < Math.min(fromX, toX) - radius || left > Math.max(fromX, toX) + radius) continue;
    if (bottom < Math.min(fromY, toY) - radius || top > Math.max(fromY, toY) + radius) continue;
    const dx = toX - fromX;
    const dy = toY - fromY;
    const length2 = dx * dx + dy * dy;
    const against = vx * dy - vy * dx;
    if (against < 0) {
      const room = radius * Math.sqrt(length2) - (x0 - fromX) * dy + (y0 - fromY) * dx;
      const time = Math.max(0, room / against);
      const along = (x0 + vx * time - fromX) * dx + (y0 + vy * time - fromY) * dy;
      if (time <= span && time < best && along >= 0 && along <= length2) {
        best = time;
        nx = dy;
        ny = -dx;
        wall = index;
        end = -1;
      }
    }
    for (const each of [0, 1] as const) {
      const endX = each === 0 ? fromX : toX;
      const endY = each === 0 ? fromY : toY;
      const time = reachTime(endX - x0, endY - y0, vx, vy, radius);
      if (time > span || time >= best) continue;
      best = time;
      nx = x0 + vx * time - endX;
      ny = y0 + vy * time - endY;
      wall = index;
      end = each;
    }
  }
  return wall < 0 ? null : { at: best, nx, ny, wall, end };
}
