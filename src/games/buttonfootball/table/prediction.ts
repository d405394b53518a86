/*
 * Estimates where a flicked disc goes and which piece it hits first, without running the
 * simulation. predictFlick traces the disc, then passes part of its speed to the struck piece and
 * traces that one too. trace works in straight sections: for each it finds the nearest of piece,
 * wall, goal and stopping point, and at a wall it starts a new section with the bounced direction
 * and speed. The `way` values are distances along the current direction, and the layout is read
 * but not changed.
 */
import { aimVector } from "../../rolling/aim";
import { FINE, SUBSTEPS } from "../../rolling/bodies";
import {
  BALL_BOUNCE,
  BALL_FRICTION,
  BALL_SHARE,
  DISC_BOUNCE,
  DISC_FRICTION,
  DISC_SHARE,
  flickSpeed,
  NET_BOUNCE,
} from "../flick";
import {
  BALL,
  BALL_RADIUS,
  BALL_WALLS,
  bodyRadius,
  DISC_RADIUS,
  DISC_WALLS,
  PITCH_LENGTH,
  type PitchLayout,
  POST_LEFT_X,
  POST_RIGHT_X,
  type Point,
} from "../pitch";

export interface FlickPreview {
  /** The disc's path: its start, its bounces and its end. */
  path: Point[];
  /**
   * The first piece that the disc hits, the disc's position at that moment, and the path of that
   * piece.
   */
  contact: { body: number; at: Point; line: Point[] } | null;
}

/** The guide ends after this many straight sections. */
const LEGS = 3;

/**
 * A piece that moves in a straight line: its position, its direction as a unit vector, and its
 * speed per tick.
 */
interface Mover {
  body: number;
  at: Point;
  ux: number;
  uy: number;
  speed: number;
}

/**
 * Estimates a flick. Only the disc and the first piece that it hits are considered to be moving.
 */
export function predictFlick(
  layout: PitchLayout,
  disc: number,
  heading: number,
  power: number,
): FlickPreview {
  const [dx, dy] = aimVector(heading);
  const length = Math.hypot(dx, dy);
  const [ux, uy] = [dx / length, dy / length];
  const start = { body: disc, at: layout[disc]!, ux, uy, speed: flickSpeed(power) };
  const { path, hit } = trace(layout, start, null);
  if (!hit) return { path, contact: null };

  const { body, at } = hit;
  const place = layout[body]!;
  const reach = DISC_RADIUS + bodyRadius(body);
  const [nx, ny] = [(place[0] - at[0]) / reach, (place[1] - at[1]) / reach];
  const share = (body === BALL ? BALL_SHARE : DISC_SHARE) / 1000;
  // Just the speed along the line between the centres is passed on: a hit 60° off that line gives
  // half of it, times the share.
  const speed = hit.speed * Math.max(0, hit.ux * nx + hit.uy * ny) * share;
  const pushed = { body, at: place, ux: nx, uy: ny, speed };
  // The disc is left out because the layout still has it at its starting place. At speed 0 the
  // trace is skipped, since its reach would be 0 and trace divides by it.
  const line: Point[] = speed > 0 ? trace(layout, pushed, disc).path : [[...place]];
  return { path, contact: { body, at, line } };
}

/**
 * The speed drops by the same amount per tick, so the distance grows with its square: twice the
 * speed goes four times as far.
 */
function stopDistance(speed: number, isBall: boolean): number {
  const lostInTick = ((isBall ? BALL_FRICTION : DISC_FRICTION) * SUBSTEPS ** 2) / FINE;
  return speed ** 2 / (2 * lostInTick);
}

/**
 * `body` is the piece that was hit, but the position, direction and speed are those of the piece
 * that hit it.
 */
type Hit = Mover;

function trace(
  layout: PitchLayout,
  start: Mover,
  except: number | null,
): { path: Point[]; hit: Hit | null } {
  const isBall = start.body === BALL;
  const path: Point[] = [[...start.at]];
  let mover = start;
  for (let leg = 1; ; leg += 1) {
    const { at, ux, uy, speed } = mover;
    const along = (way: number): Point => [at[0] + ux * way, at[1] + uy * way];
    const reach = stopDistance(speed, isBall);
    const met = findBody(layout, mover, except, reach);
    const wall = findWall(mover, reach);
    const nearest = Math.min(reach, met?.way ?? reach, wall?.way ?? reach);
    // Looks no further than the nearest obstacle, so a piece or wall in front of the goal comes
    // first.
    const goal = isBall ? wayToGoal(mover, nearest) : null;
    if (goal !== null) return { path: [...path, along(goal)], hit: null };

    // The square of the speed falls evenly with distance: after three quarters of the reach, half
    // the speed is left.
    const speedAfter = (way: number) => speed * Math.sqrt(Math.max(0, 1 - way / reach));
    if (met && met.way <= (wall?.way ?? reach)) {
      const touch = along(met.way);
      const hit = { body: met.body, at: touch, ux, uy, speed: speedAfter(met.way) };
      return { path: [...path, touch], hit };
    }
    path.push(along(nearest));
    if (!wall || leg === LEGS) return { path, hit: null };

    const bounce = (isBall ? (wall.net ? NET_BOUNCE : BALL_BOUNCE) : DISC_BOUNCE) / 1000;
    // `bounce` says how many times the part towards the wall is taken away: 1 would leave a slide
    // along it, 2 a mirror image. With 1.5, (0.6, -0.8) against the normal (0, 1) becomes (0.6,
    // 0.4), whose length 0.72 is the share of speed kept.
    const into = (ux * wall.nx + uy * wall.ny) * bounce;
    const [vx, vy] = [ux - into * wall.nx, uy - into * wall.ny];
    const length = Math.hypot(vx, vy);
    if (length === 0) return { path, hit: null };
    mover = {
      body: start.body,
      at: along(wall.way),
      ux: vx / length,
      uy: vy / length,
      speed: speedAfter(wall.way) * length,
    };
  }
}

/** The distance until the ball is in the goal, if it gets there between the posts. */
function wayToGoal({ at: [x, y], ux, uy }: Mover, nearest: number): number | null {
  if (uy === 0) return null;
  const line = uy < 0 ? -BALL_RADIUS - 1 : PITCH_LENGTH + BALL_RADIUS + 1;
  const way = (line - y) / uy;
  const across = x + ux * way;
  const isIn = way >= 0 && way <= nearest && across > POST_LEFT_X && across < POST_RIGHT_X;
  return isIn ? way : null;
}

function findBody(
  layout: PitchLayout,
  { body: mover, at: [x, y], ux, uy }: Mover,
  except: number | null,
  reach: number,
): { body: number; way: number } | null {
  const touches = layout.flatMap(([bodyX, bodyY], body) => {
    if (body === mover || body === except) return [];
    const room = bodyRadius(mover) + bodyRadius(body);
    const way = wayToTouch(bodyX - x, bodyY - y, ux, uy, room);
    return way === null || way > reach ? [] : [{ body, way }];
  });
  return touches.length === 0
    ? null
    : touches.reduce((first, touch) => (touch.way < first.way ? touch : first));
}

/**
 * The distance until a moving piece is within `radius` of the point (dx, dy), or null if it never
 * is.
 */
function wayToTouch(dx: number, dy: number, ux: number, uy: number, radius: number): number | null {
  const ahead = dx * ux + dy * uy;
  const aside = dx * uy - dy * ux;
  if (ahead <= 0 || Math.abs(aside) >= radius) return null;
  // For a point 10 ahead and 3 aside with radius 5, this gives 10 - 4 = 6. Pieces that already
  // overlap get 0.
  return Math.max(0, ahead - Math.sqrt(radius ** 2 - aside ** 2));
}

interface WallTouch {
  way: number;
  nx: number;
  ny: number;
  net: boolean;
}

function findWall({ body, at: [x, y], ux, uy }: Mover, reach: number): WallTouch | null {
  const radius = bodyRadius(body);
  let found = null as WallTouch | null;
  const take = (way: number, nx: number, ny: number, net: boolean) => {
    if (way >= 0 && way <= reach && way < (found?.way ?? Number.POSITIVE_INFINITY)) {
      found = { way, nx, ny, net };
    }
  };
  for (const [x1, y1, x2, y2, net] of body === BALL ? BALL_WALLS : DISC_WALLS) {
    const [ex, ey] = [x2 - x1, y2 - y1];
    const length = Math.hypot(ex, ey);
    // The order of a wall's ends decides which side stops pieces: from (0, 0) to (0, 10) the
    // normal is (1, 0), so it meets those moving towards smaller x.
    const [nx, ny] = [ey / length, -ex / length];
    const against = ux * nx + uy * ny;
    if (against < 0) {
      const way = Math.max(0, ((x - x1) * nx + (y - y1) * ny - radius) / -against);
      const share = ((x + ux * way - x1) * ex + (y + uy * way - y1) * ey) / length ** 2;
      if (share >= 0 && share <= 1) take(way, nx, ny, net === 1);
    }
    // The ends count as points, which catches a piece that passes beside the wall's straight part
    // but still clips its tip.
    for (const [endX, endY] of [
      [x1, y1],
      [x2, y2],
    ] as const) {
      const way = wayToTouch(endX - x, endY - y, ux, uy, radius);
      if (way === null) continue;
      take(way, (x + ux * way - endX) / radius, (y + uy * way - endY) / radius, net === 1);
    }
  }
  return found;
}
