import { integer } from "@/core/checks";
import { AIM_COUNT, aimVector } from "../rolling/aim";
import {
  advanceBody,
  applyFriction,
  type Bodies,
  createBodies,
  FINE,
  isqrt,
  PARTS,
  SUBSTEPS,
} from "../rolling/bodies";
import {
  createMeetings,
  findMeetings,
  type Meetings,
  NEVER,
  resetContactTimes,
} from "../rolling/meetings";
import { sweepWalls } from "../rolling/walls";
import type { TickByTick } from "../rolling/warmUp";
import { FLICK } from "./flickMoves";
import {
  BALL,
  BALL_RADIUS,
  BALL_WALLS,
  bodyRadius,
  CORNER_CUT,
  DISC_WALLS,
  isLayout,
  PITCH_LENGTH,
  PITCH_WIDTH,
  type PitchLayout,
  type PitchWall,
  POST_LEFT_X,
  POST_RIGHT_X,
  type Point,
} from "./pitch";

export interface FlickResult {
  layout: PitchLayout;
  goal: 0 | 1 | null;
  ticks: number;
}

/** A contact during a flick. Positions may be fractions of a pitch unit. */
export interface FlickContact {
  tick: number;
  kind: "post" | "net" | "board" | "ball" | "disc";
  /** The piece that hit a wall, or the two that collided. */
  bodies: number[];
  x: number;
  y: number;
  /** The speed of the impact, in pitch units per tick. */
  strength: number;
}

/** x and y of each piece in turn. They may be fractions of a pitch unit. */
export type Places = readonly number[];

export interface FlickObserver {
  frame?(tick: number, places: Places): void;
  contact?(contact: FlickContact): void;
}

const MAX_TICKS = 900;
/** Converts fine units per substep into pitch units per tick. */
const PER_TICK = SUBSTEPS / FINE;

/** The speed lost per substep, in fine units. */
export const BALL_FRICTION = 72;
export const DISC_FRICTION = 92;

/**
 * The change of speed when a piece hits a wall, in thousandths of its speed against it. 2000 would
 * be a bounce without loss.
 */
export const BALL_BOUNCE = 1750;
export const NET_BOUNCE = 1300;
export const DISC_BOUNCE = 1550;

/**
 * The change of speed in a collision, in thousandths of the closing speed. The ball gets more,
 * because discs are heavier.
 */
export const DISC_SHARE = 940;
export const BALL_SHARE = 1266;
const AGAINST_BALL = 633;

interface Flick {
  readonly bodies: Bodies;
  readonly order: number[];
  readonly met: Meetings;
  readonly observer: FlickObserver;
  tick: number;
  goal: FlickResult["goal"];
}

/** The initial speed in pitch units per tick, for a power of 1 to 100. */
export const flickSpeed = (power: number) => 60 + Math.trunc((660 * (power - 1)) / 99);

/**
 * The heading nearest to a direction. It rounds differently from `aimOf` of the cue games: keep both as
 * they are.
 */
export function headingOf(dx: number, dy: number): number {
  if (dx === 0 && dy === 0) return 0;
  // The quarters begin at up, right, down and left.
  const quarter = dx >= 0 && dy < 0 ? 0 : dx > 0 ? 1 : dy > 0 ? 2 : 3;
  const [ahead, aside] = quarter % 2 === 0 ? [dy, dx] : [dx, dy];
  const [far, near] = [Math.abs(ahead), Math.abs(aside)];
  const along = near <= far ? (1024 * near) / far : 1024 - (1024 * far) / near;
  const start = near <= far ? 2 * quarter : 2 * quarter + 1;
  return (start * 1024 + Math.round(along)) % AIM_COUNT;
}

/**
 * Simulates a flick to its end. The same input gives the same result on every device, bit for bit.
 */
export function simulateFlick(
  layout: PitchLayout,
  body: number,
  heading: number,
  power: number,
  observer: FlickObserver = {},
): FlickResult {
  const flick = openFlick(layout, body, heading, power, observer);
  while (playTick(flick) && flick.tick < MAX_TICKS) flick.tick += 1;
  return resultOf(flick);
}

/** Simulates the same flick tick by tick, for `warmUpShots`. */
export function warmUpFlick(
  layout: PitchLayout,
  body: number,
  heading: number,
  power: number,
): TickByTick {
  const flick = openFlick(layout, body, heading, power, { frame() {}, contact() {} });
  return () => {
    if (!playTick(flick) || flick.tick === MAX_TICKS) return false;
    flick.tick += 1;
    return true;
  };
}

/** Returns whether any piece is still moving. A goal ends the flick at once. */
function playTick(flick: Flick): boolean {
  const { bodies, order, observer, tick } = flick;
  for (let substep = 0; substep < SUBSTEPS; substep += 1) {
    for (const each of order) if (bodies.moving[each]) advanceBody(bodies, each, PARTS);
    resolveContacts(flick, tick * SUBSTEPS + substep);
    slowDown(bodies);
    flick.goal = goalOf(bodies);
    if (flick.goal !== null) break;
  }
  observer.frame?.(tick, placesOf(bodies));
  return flick.goal === null && bodies.moving.includes(1);
}

function openFlick(
  layout: PitchLayout,
  body: number,
  heading: number,
  power: number,
  observer: FlickObserver,
): Flick {
  const isFlick = layout.length === BALL + 1 && isDisc(body) && FLICK.power(power);
  if (!isFlick) throw new RangeError("Invalid flick");
  if (!isLayout(layout)) throw new RangeError("Invalid layout");
  if (!FLICK.aim(heading)) throw new RangeError("Invalid heading");

  const bodies = createBodies(layout.map(([x, y], index) => ({ x, y, radius: bodyRadius(index) })));
  const [dx, dy] = aimVector(heading);
  const length = isqrt(dx * dx + dy * dy);
  const speed = flickSpeed(power) / PER_TICK;
  bodies.vx[body] = Math.trunc((speed * dx) / length);
  bodies.vy[body] = Math.trunc((speed * dy) / length);
  bodies.moving[body] = 1;
  return {
    bodies,
    order: [...layout.keys()],
    met: createMeetings(bodies),
    observer,
    tick: 1,
    goal: null,
  };
}

const isDisc = integer(0, BALL - 1);

function placesOf({ x, y }: Bodies): Places {
  const places: number[] = [];
  for (let body = 0; body <= BALL; body += 1) places.push(x[body]! / FINE, y[body]! / FINE);
  return places;
}

const resultOf = ({ bodies, goal, tick }: Flick): FlickResult => ({
  layout: Array.from(
    bodies.x,
    (x, body): Point => [Math.floor(x / FINE), Math.floor(bodies.y[body]! / FINE)],
  ),
  goal,
  ticks: tick,
});

/** The whole ball must have crossed the line. */
function goalOf({ y }: Bodies): FlickResult["goal"] {
  const at = Math.floor(y[BALL]! / FINE);
  if (at < -BALL_RADIUS) return 0;
  return at > PITCH_LENGTH + BALL_RADIUS ? 1 : null;
}

function slowDown(bodies: Bodies): void {
  const { vx, vy, moving } = bodies;
  for (let body = 0; body <= BALL; body += 1) {
    if (!moving[body]) continue;
    if (applyFriction(bodies, body, body === BALL ? BALL_FRICTION : DISC_FRICTION)) continue;
    vx[body] = 0;
    vy[body] = 0;
    moving[body] = 0;
  }
}

/**
 * Resolves the contacts of one substep, earliest first. All pieces have already moved to its end.
 */
function resolveContacts(flick: Flick, now: number): void {
  const { bodies, order, met } = flick;
  let window = PARTS;
  let left = -1;
  let right = -1;
  while (window > 0) {
    const earliest = findMeetings(met, bodies, order, now, window, left, right);
    const pairBack = earliest < 0 ? NEVER : met.back[earliest]!;
    const wall = findWall(bodies, window);
    if (wall && wall.back >= pairBack) {
      meetWall(flick, wall);
      left = -1;
      right = -1;
      window = Math.min(wall.back, window - 1);
      continue;
    }
    if (earliest < 0) return;
    left = met.left[earliest]!;
    right = met.right[earliest]!;
    meetPair(flick, left, right, pairBack);
    window = Math.min(pairBack, window - 1);
  }
}

interface WallContact {
  body: number;
  back: number;
  nx: number;
  ny: number;
  bounce: number;
  post: boolean;
}

function findWall(bodies: Bodies, window: number): WallContact | null {
  let found: WallContact | null = null;
  for (let body = 0; body <= BALL; body += 1) {
    const contact = bodies.moving[body] ? wallContact(bodies, body, window) : null;
    if (contact && (!found || contact.back > found.back)) found = contact;
  }
  return found;
}

/** The first wall that a piece hits in the last `window` parts of a substep. */
function wallContact(bodies: Bodies, body: number, window: number): WallContact | null {
  const radius = bodies.radius[body]!;
  const vx = bodies.vx[body]! / FINE;
  const vy = bodies.vy[body]! / FINE;
  const span = window / PARTS;
  const x1 = bodies.x[body]! / FINE;
  const y1 = bodies.y[body]! / FINE;
  const x0 = x1 - vx * span;
  const y0 = y1 - vy * span;
  const left = Math.min(x0, x1);
  const right = Math.max(x0, x1);
  const top = Math.min(y0, y1);
  const bottom = Math.max(y0, y1);
  const edge = CORNER_CUT + radius;
  if (left > edge && right < PITCH_WIDTH - edge && top > edge && bottom < PITCH_LENGTH - edge) {
    return null;
  }

  const walls = body === BALL ? BALL_WALLS : DISC_WALLS;
  const touch = sweepWalls(walls, radius, x0, y0, vx, vy, x1, y1, span, Number.POSITIVE_INFINITY);
  if (!touch) return null;
  const { at, nx, ny, wall, end } = touch;
  const back = window - Math.floor(PARTS * at);
  const bounce = body !== BALL ? DISC_BOUNCE : walls[wall]![4] ? NET_BOUNCE : BALL_BOUNCE;
  return { body, back, nx, ny, bounce, post: end >= 0 && isPost(walls[wall]!, end) };
}

function isPost([x1, y1, x2, y2]: PitchWall, end: number): boolean {
  const [x, y] = end === 0 ? [x1, y1] : [x2, y2];
  return (x === POST_LEFT_X || x === POST_RIGHT_X) && (y === 0 || y === PITCH_LENGTH);
}

function meetWall(flick: Flick, { body, back, nx, ny, bounce, post }: WallContact): void {
  const { bodies, met, observer, tick } = flick;
  const { x, y, vx, vy } = bodies;
  advanceBody(bodies, body, -back);
  const length2 = nx * nx + ny * ny;
  const into = ((vx[body]! * nx + vy[body]! * ny) * bounce) / (1000 * length2);
  let strength = 0;
  if (into < 0) {
    vx[body]! -= Math.trunc(into * nx);
    vy[body]! -= Math.trunc(into * ny);
    strength = -into * Math.sqrt(length2) * PER_TICK;
  }
  observer.contact?.({
    tick,
    kind: post ? "post" : bounce === NET_BOUNCE ? "net" : "board",
    bodies: [body],
    x: x[body]! / FINE,
    y: y[body]! / FINE,
    strength,
  });
  advanceBody(bodies, body, back);
  resetContactTimes(met, bodies, body);
}

function meetPair(flick: Flick, one: number, other: number, back: number): void {
  const { bodies, met, observer, tick } = flick;
  const { x, y, vx, vy, moving, radius } = bodies;
  advanceBody(bodies, one, -back);
  advanceBody(bodies, other, -back);
  const nx = (x[other]! - x[one]!) / FINE;
  const ny = (y[other]! - y[one]!) / FINE;
  const distance2 = Math.max(1, nx * nx + ny * ny);
  const closing = (vx[one]! - vx[other]!) * nx + (vy[one]! - vy[other]!) * ny;
  // The ball has the highest index, so it can only be `other`.
  const isBall = other === BALL;
  if (closing > 0) {
    const ownShare = isBall ? AGAINST_BALL : DISC_SHARE;
    const otherShare = isBall ? BALL_SHARE : DISC_SHARE;
    vx[one]! -= Math.trunc((closing * nx * ownShare) / (1000 * distance2));
    vy[one]! -= Math.trunc((closing * ny * ownShare) / (1000 * distance2));
    vx[other]! += Math.trunc((closing * nx * otherShare) / (1000 * distance2));
    vy[other]! += Math.trunc((closing * ny * otherShare) / (1000 * distance2));
    moving[one] = 1;
    moving[other] = 1;
    const reach = radius[one]! + radius[other]!;
    const between = (at: Float64Array) =>
      (at[one]! * radius[other]! + at[other]! * radius[one]!) / (FINE * reach);
    observer.contact?.({
      tick,
      kind: isBall ? "ball" : "disc",
      bodies: [one, other],
      x: between(x),
      y: between(y),
      strength: (closing / Math.sqrt(distance2)) * PER_TICK,
    });
  }
  advanceBody(bodies, one, back);
  advanceBody(bodies, other, back);
  resetContactTimes(met, bodies, one);
  resetContactTimes(met, bodies, other);
}
