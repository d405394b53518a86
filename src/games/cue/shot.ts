import {
  applyFriction,
  type Bodies,
  createBodies,
  FINE,
  isqrt,
  moveOn,
  PARTS,
  SUBSTEPS,
} from "../rolling/bodies";
import {
  createMeetings,
  expectAnew,
  findMeetings,
  type Meetings,
  NEVER,
} from "../rolling/meetings";
import {
  type BallPosition,
  bounceOffCushion,
  type CueTableSpec,
  FRICTION,
  launchBall,
  sweepBody,
} from "./approach";
import {
  type BallPath,
  type Contacts,
  eventTime,
  openTrail,
  pickContacts,
  recordContact,
  recordEvent,
  recordFall,
  recordPlace,
  type ShotContact,
  type Trail,
  thinPath,
} from "./recording";
import { encodeStrike, type Strike } from "./strike";

/** What came of a strike. All numbers are whole, so that it can be stored and compared. */
export interface ShotResult {
  /** What is left on the table, by id. */
  balls: BallPosition[];
  /** The ball that the white met first. */
  first: number | null;
  /** All balls that it met at that same moment, by id. */
  firsts: number[];
  /** Who touched a cushion after that, in this order. */
  rails: number[];
  /** What fell, in this order. */
  pots: [id: number, pocket: number, tick: number][];
  /** When all had come to rest. */
  ticks: number;
  paths: BallPath[];
  contacts: ShotContact[];
}

export const MOST_TICKS = 900;
/** How often a rolling ball's place is kept, in ticks; the white curves while its spin takes hold. */
const PLACE_EVERY = 20;
const CURVE_EVERY = 3;
/** How much of its spin the white turns into speed in a substep. */
const SPIN_STEP = 900;
/** Touches so near to each other are one push through several balls. */
const CLUSTER_PARTS = 64;

/** A running shot. Balls have places in its lists; `order` holds those that are still on the table. */
interface Shot {
  readonly table: CueTableSpec;
  readonly strike: Strike;
  readonly ids: number[];
  readonly order: number[];
  readonly bodies: Bodies;
  readonly trails: Trail[];
  readonly contacts: Contacts;
  readonly cue: number;
  /** The way over which the white's spin becomes that of a rolling ball. */
  readonly slide: number;
  /** How far the white came until it met a ball. */
  travelled: number;
  first: number | null;
  firsts: number[];
  readonly rails: Set<number>;
  readonly pots: [id: number, pocket: number, tick: number][];
  /** What is left of the white's spin after it met a ball, as speed. */
  spinX: number;
  spinY: number;
  /** Which balls were touched in this tick. */
  readonly touched: Uint8Array;
  readonly met: Meetings;
}

/** A strike that is being played, one tick at a time. */
export interface Course {
  readonly shot: Shot;
  tick: number;
  result: ShotResult | null;
}

/**
 * Plays a strike to its end. The same balls and strike give the same result everywhere, bit for bit,
 * however the caller has ordered the balls.
 */
export const simulateStrike = (
  table: CueTableSpec,
  balls: readonly BallPosition[],
  strike: Strike,
): ShotResult => playOut(openCourse(table, balls, strike));

export function playOut(course: Course): ShotResult {
  while (!course.result) playOn(course);
  return course.result;
}

export const openCourse = (
  table: CueTableSpec,
  balls: readonly BallPosition[],
  strike: Strike,
): Course => ({ shot: openShot(table, balls, strike), tick: 0, result: null });

export function playOn(course: Course): void {
  course.tick += 1;
  if (course.tick > MOST_TICKS) throw new Error("Strike exceeded its work bound");
  if (!playTick(course.shot, course.tick)) course.result = resultOf(course.shot, course.tick);
}

/** Whether anything still rolls after it. */
function playTick(shot: Shot, tick: number): boolean {
  const { order, bodies, touched } = shot;
  touched.fill(0);
  for (let substep = 0; substep < SUBSTEPS; substep += 1) {
    advance(shot);
    resolveEvents(shot, tick, substep);
    slowDown(shot);
  }
  recordPlaces(shot, tick);
  return order.some((ball) => bodies.moving[ball]);
}

function openShot(table: CueTableSpec, balls: readonly BallPosition[], strike: Strike): Shot {
  encodeStrike(strike);
  if (balls.length > table.maxId + 1) throw new RangeError("Invalid layout");
  const placed = [...balls].sort((one, other) => other[2] - one[2] || one[1] - other[1]);
  const ids = placed.map(([id]) => id);
  const { radius } = table;
  const beside = 2 * radius;
  const isPlaced = ([id, x, y]: BallPosition, index: number) =>
    [id, x, y].every(Number.isInteger) &&
    id >= 0 &&
    id <= table.maxId &&
    ids.indexOf(id) === index &&
    x >= -beside &&
    x <= table.width + beside &&
    y >= -beside &&
    y <= table.height + beside;
  if (!placed.every(isPlaced)) throw new RangeError("Invalid layout");
  const cue = ids.indexOf(0);
  if (cue < 0) throw new RangeError("Missing cue ball");

  const bodies = createBodies(placed.map(([, x, y]) => ({ x, y, radius })));
  const speed = launchBall(bodies, cue, strike.aim, strike.power);
  return {
    table,
    strike,
    ids,
    order: [...ids.keys()],
    bodies,
    trails: placed.map(([, x, y]) => openTrail(x, y)),
    contacts: new Map(),
    cue,
    slide: Math.trunc((speed * speed) / 500) + 1,
    travelled: 0,
    first: null,
    firsts: [],
    rails: new Set(),
    pots: [],
    spinX: 0,
    spinY: 0,
    touched: new Uint8Array(placed.length),
    met: createMeetings(bodies),
  };
}

function resultOf(shot: Shot, ticks: number): ShotResult {
  const { ids, order, bodies, trails } = shot;
  const byId = ([one]: readonly [number, ...unknown[]], [other]: readonly [number, ...unknown[]]) =>
    one - other;
  const settled = (at: number) => Math.floor(at / FINE);
  return {
    balls: order
      .map((ball): BallPosition => [ids[ball]!, settled(bodies.x[ball]!), settled(bodies.y[ball]!)])
      .sort(byId),
    first: shot.first,
    firsts: shot.firsts,
    rails: [...shot.rails],
    pots: shot.pots,
    ticks,
    paths: trails
      .flatMap((trail, ball): BallPath[] =>
        trail.times.length > 1 ? [[ids[ball]!, thinPath(trail)]] : [],
      )
      .sort(byId),
    contacts: pickContacts(shot.contacts),
  };
}

function advance(shot: Shot): void {
  const { order, cue } = shot;
  const { x, y, vx, vy, moving } = shot.bodies;
  for (const ball of order) {
    if (!moving[ball]) continue;
    x[ball]! += vx[ball]!;
    y[ball]! += vy[ball]!;
  }
  if (shot.first === null && order.includes(cue)) {
    shot.travelled += isqrt(vx[cue]! * vx[cue]! + vy[cue]! * vy[cue]!);
  }
}

/**
 * Works through what happened in a substep by which all balls have moved already, the earliest first:
 * each event goes back to its moment, and its balls play the rest of the substep anew.
 */
function resolveEvents(shot: Shot, tick: number, substep: number): void {
  const { met, bodies, order } = shot;
  let window = PARTS;
  let skipLeft = -1;
  let skipRight = -1;
  while (window > 0) {
    const now = tick * SUBSTEPS + substep;
    const earliest = findMeetings(met, bodies, order, now, window, skipLeft, skipRight);
    const pairBack = earliest < 0 ? NEVER : met.back[earliest]!;
    skipLeft = -1;
    skipRight = -1;
    const edgeBack = meetEdge(shot, tick, substep, window, pairBack);
    if (edgeBack !== NEVER) {
      window = Math.min(edgeBack, window - 1);
      continue;
    }
    if (earliest < 0) return;
    const time = eventTime(tick, substep, pairBack);
    if (shot.first === null || !pushThrough(shot, pairBack, time)) {
      skipLeft = met.left[earliest]!;
      skipRight = met.right[earliest]!;
      meetPair(shot, skipLeft, skipRight, pairBack, time);
    }
    window = Math.min(pairBack, window - 1);
  }
}

/** Plays the earliest pocket or cushion, unless a pair of balls meets before it. Answers when it was. */
function meetEdge(
  shot: Shot,
  tick: number,
  substep: number,
  window: number,
  pairBack: number,
): number {
  const { table, order, bodies, ids, cue } = shot;
  let ball = -1;
  let hit: ReturnType<typeof sweepBody> = null;
  for (const each of order) {
    const found = bodies.moving[each] ? sweepBody(table, bodies, each, window) : null;
    if (!found || (hit && found.back <= hit.back)) continue;
    hit = found;
    ball = each;
  }
  if (!hit || hit.back < pairBack) return NEVER;

  const { back, pocket, nx, ny } = hit;
  const id = ids[ball]!;
  const time = eventTime(tick, substep, back);
  recordEvent(shot.trails[ball]!, bodies, ball, time, back);
  if (pocket !== null) {
    recordFall(shot.trails[ball]!, tick, table.pockets[pocket]!);
    shot.pots.push([id, pocket, tick]);
    order.splice(order.indexOf(ball), 1);
  } else {
    const { vx, vy } = bodies;
    moveOn(bodies, ball, -back);
    const beforeX = vx[ball]!;
    const beforeY = vy[ball]!;
    bounceOffCushion(bodies, ball, nx, ny, ball === cue ? shot.strike.side : 0);
    recordContact(shot.contacts, time, vx[ball]! - beforeX, vy[ball]! - beforeY, false);
    moveOn(bodies, ball, back);
    expectAnew(shot.met, bodies, ball);
    shot.touched[ball] = 1;
    if (shot.first !== null) shot.rails.add(id);
  }
  if (ball === cue) {
    shot.spinX = 0;
    shot.spinY = 0;
  }
  return back;
}

/** Two balls meet; where it is the white's first contact, this decides what it hit and how it spins on. */
function meetPair(shot: Shot, left: number, right: number, back: number, time: number): void {
  const { bodies, cue, ids, met } = shot;
  const { vx, vy } = bodies;
  recordEvent(shot.trails[left]!, bodies, left, time, back);
  recordEvent(shot.trails[right]!, bodies, right, time, back);
  const beforeX = vx[left]!;
  const beforeY = vy[left]!;
  if (shot.first === null && (left === cue || right === cue)) {
    const other = left === cue ? right : left;
    shot.first = ids[other]!;
    for (let pair = 0; pair < met.count; pair += 1) {
      const [one, two] = [met.left[pair]!, met.right[pair]!];
      if (met.back[pair] !== back || (one !== cue && two !== cue)) continue;
      shot.firsts.push(ids[one === cue ? two : one]!);
    }
    shot.firsts.sort((one, two) => one - two);
    strikeFirst(shot, other, back);
  } else {
    collidePair(bodies, left, right, back);
  }
  recordContact(shot.contacts, time, vx[left]! - beforeX, vy[left]! - beforeY, true);
  for (const ball of [left, right]) {
    expectAnew(shot.met, bodies, ball);
    shot.touched[ball] = 1;
  }
}

/** The white meets its first ball: the spin that it still has will carry it on, or draw it back. */
function strikeFirst(shot: Shot, other: number, back: number): void {
  const { bodies, cue, slide, travelled, strike } = shot;
  const { vx, vy } = bodies;
  const speedX = vx[cue]!;
  const speedY = vy[cue]!;
  const closed = collidePair(bodies, cue, other, back);
  if (!closed) return;
  // In thousandths of its speed: what the tip gave it turns into natural roll on the way.
  const struck = Math.trunc((strike.follow * 1250) / 8);
  const way = Math.trunc((slide * (Math.abs(1000 - struck) + 1000)) / 2000) + 1;
  const rolled = Math.min(1000, Math.trunc((travelled * 1000) / way));
  const spin = struck + Math.trunc(((1000 - struck) * rolled) / 1000);
  const gained = (speed: number, left: number) =>
    Math.trunc((2 * (Math.trunc((speed * spin) / 1000) - left)) / 7);
  shot.spinX = gained(speedX, vx[cue]!);
  shot.spinY = gained(speedY, vy[cue]!);
}

/** Most of the speed with which two balls close in on each other passes over. False when none does. */
function collidePair(bodies: Bodies, one: number, other: number, back: number): boolean {
  const { x, y, vx, vy, moving } = bodies;
  moveOn(bodies, one, -back);
  moveOn(bodies, other, -back);
  const dx = (x[other]! - x[one]!) / FINE;
  const dy = (y[other]! - y[one]!) / FINE;
  const distance2 = Math.max(1, dx * dx + dy * dy);
  const closing = (vx[one]! - vx[other]!) * dx + (vy[one]! - vy[other]!) * dy;
  if (closing > 0) {
    const passedX = Math.trunc((closing * dx * 96) / (100 * distance2));
    const passedY = Math.trunc((closing * dy * 96) / (100 * distance2));
    vx[one]! -= passedX;
    vy[one]! -= passedY;
    vx[other]! += passedX;
    vy[other]! += passedY;
    moving[one] = 1;
    moving[other] = 1;
  }
  moveOn(bodies, one, back);
  moveOn(bodies, other, back);
  return closing > 0;
}

/**
 * Several balls that touch at once, as in a rack, pass a push through each other: pair by pair it would
 * depend on who comes first. Does nothing, and says so, where only one pair meets.
 */
function pushThrough(shot: Shot, earliest: number, time: number): boolean {
  const { bodies, met } = shot;
  const { x, y, vx, vy, moving } = bodies;
  const pairs: {
    one: number;
    other: number;
    nx: number;
    ny: number;
    want: number;
    given: number;
  }[] = [];
  for (let pair = 0; pair < met.count; pair += 1) {
    if (met.back[pair]! < earliest - CLUSTER_PARTS) continue;
    const [one, other] = [met.left[pair]!, met.right[pair]!];
    pairs.push({ one, other, nx: 0, ny: 0, want: 0, given: 0 });
  }
  if (pairs.length < 2) return false;

  const balls = [...new Set(pairs.flatMap(({ one, other }) => [one, other]))];
  for (const ball of balls) {
    recordEvent(shot.trails[ball]!, bodies, ball, time, earliest);
    moveOn(bodies, ball, -earliest);
    shot.touched[ball] = 1;
  }
  const pushedX = Float64Array.from(vx);
  const pushedY = Float64Array.from(vy);
  for (const pair of pairs) {
    const { one, other } = pair;
    const dx = (x[other]! - x[one]!) / FINE;
    const dy = (y[other]! - y[one]!) / FINE;
    const distance = Math.sqrt(Math.max(1, dx * dx + dy * dy));
    pair.nx = dx / distance;
    pair.ny = dy / distance;
    const closing =
      (pushedX[one]! - pushedX[other]!) * pair.nx + (pushedY[one]! - pushedY[other]!) * pair.ny;
    pair.want = (closing * 92) / 100;
  }
  for (let round = 0, settled = false; round < 32 && !settled; round += 1) {
    settled = true;
    for (const pair of pairs) {
      const { one, other, nx, ny, want, given } = pair;
      const parting =
        (pushedX[other]! - pushedX[one]!) * nx + (pushedY[other]! - pushedY[one]!) * ny;
      pair.given = Math.max(0, given + (want - parting) / 2);
      const push = pair.given - given;
      if (Math.abs(push) >= 1) settled = false;
      pushedX[one]! -= push * nx;
      pushedY[one]! -= push * ny;
      pushedX[other]! += push * nx;
      pushedY[other]! += push * ny;
    }
  }
  for (const { one, other, given } of pairs) {
    if (given <= 0) continue;
    moving[one] = 1;
    moving[other] = 1;
  }
  let most = -1;
  let changeX = 0;
  let changeY = 0;
  for (const ball of balls) {
    const toX = Math.trunc(pushedX[ball]!);
    const toY = Math.trunc(pushedY[ball]!);
    const dvx = toX - vx[ball]!;
    const dvy = toY - vy[ball]!;
    if (dvx * dvx + dvy * dvy > most) {
      most = dvx * dvx + dvy * dvy;
      changeX = dvx;
      changeY = dvy;
    }
    vx[ball] = toX;
    vy[ball] = toY;
    moveOn(bodies, ball, earliest);
    expectAnew(shot.met, bodies, ball);
  }
  recordContact(shot.contacts, time, changeX, changeY, true);
  return true;
}

function slowDown(shot: Shot): void {
  const { order, bodies, cue } = shot;
  const { vx, vy, moving } = bodies;
  for (const ball of order) {
    if (!moving[ball]) continue;
    if (ball === cue) turnSpin(shot);
    const spins = ball === cue && (shot.spinX !== 0 || shot.spinY !== 0);
    if (applyFriction(bodies, ball, FRICTION) || spins) continue;
    vx[ball] = 0;
    vy[ball] = 0;
    moving[ball] = 0;
    shot.touched[ball] = 1;
  }
}

/** Some of the white's spin becomes speed. */
function turnSpin(shot: Shot): void {
  const { spinX, spinY, cue, bodies } = shot;
  if (spinX === 0 && spinY === 0) return;
  const size = isqrt(spinX * spinX + spinY * spinY);
  const isLast = size <= SPIN_STEP;
  const nowX = isLast ? spinX : Math.trunc((spinX * SPIN_STEP) / size);
  const nowY = isLast ? spinY : Math.trunc((spinY * SPIN_STEP) / size);
  bodies.vx[cue]! += nowX;
  bodies.vy[cue]! += nowY;
  shot.spinX -= nowX;
  shot.spinY -= nowY;
  expectAnew(shot.met, bodies, cue);
}

/** What was touched, and now and then whatever rolls. */
function recordPlaces(shot: Shot, tick: number): void {
  const { order, bodies, cue, touched, trails } = shot;
  const spins = shot.spinX !== 0 || shot.spinY !== 0;
  for (const ball of order) {
    const isDue = tick % PLACE_EVERY === 0 || (ball === cue && spins && tick % CURVE_EVERY === 0);
    if (!touched[ball] && !(bodies.moving[ball] && isDue)) continue;
    recordPlace(trails[ball]!, bodies, ball, tick);
  }
}
