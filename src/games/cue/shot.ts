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
import {
  type BallPosition,
  bounceOffCushion,
  type CueTableSpec,
  FRICTION,
  launchBall,
  sweepBody,
} from "./tablePhysics";

/**
 * The result of a strike. All numbers are integers, so that results can be stored and compared
 * exactly.
 */
export interface ShotResult {
  /** The balls left on the table, sorted by id. */
  balls: BallPosition[];
  /** The first ball that the cue ball hit. */
  first: number | null;
  /** All balls that it hit at that same moment, sorted by id. */
  firsts: number[];
  /** The balls that touched a cushion after the first contact, in order. */
  rails: number[];
  /** The potted balls, in order. */
  pots: [id: number, pocket: number, tick: number][];
  /** The number of ticks until all balls were at rest. */
  ticks: number;
  paths: BallPath[];
  contacts: ShotContact[];
}

export const MAX_TICKS = 900;
/**
 * Ticks between two recorded positions: of a rolling ball, and of the cue ball while its spin bends
 * its path.
 */
const PLACE_EVERY = 20;
const CURVE_EVERY = 3;
/** How much of the cue ball's spin turns into speed in each substep. */
const SPIN_STEP = 900;
/** Contacts within this many parts of a substep are resolved together. */
const CLUSTER_PARTS = 64;

/**
 * A running shot. Balls are identified by their index in the arrays; `order` holds those that are
 * still on the table.
 */
interface Shot {
  readonly table: CueTableSpec;
  readonly strike: Strike;
  readonly ids: number[];
  readonly order: number[];
  readonly bodies: Bodies;
  readonly trails: Trail[];
  readonly contacts: Contacts;
  readonly cue: number;
  /** The distance after which the cue ball's spin has become natural roll. */
  readonly slide: number;
  /** How far the cue ball rolled before its first contact. */
  travelled: number;
  first: number | null;
  firsts: number[];
  readonly rails: Set<number>;
  readonly pots: [id: number, pocket: number, tick: number][];
  /** The cue ball's spin after its first contact that hasn't turned into speed yet. */
  spinX: number;
  spinY: number;
  /** By ball index: 1 if the ball was touched in this tick. */
  readonly touched: Uint8Array;
  readonly met: Meetings;
}

export interface Simulation {
  readonly shot: Shot;
  tick: number;
  result: ShotResult | null;
}

/**
 * Simulates a strike to its end. The same balls and strike give the same result on every device,
 * bit for bit, in whatever order the balls are passed.
 */
export const simulateStrike = (
  table: CueTableSpec,
  balls: readonly BallPosition[],
  strike: Strike,
): ShotResult => playToEnd(openSimulation(table, balls, strike));

export function playToEnd(simulation: Simulation): ShotResult {
  while (!simulation.result) playNextTick(simulation);
  return simulation.result;
}

export const openSimulation = (
  table: CueTableSpec,
  balls: readonly BallPosition[],
  strike: Strike,
): Simulation => ({ shot: openShot(table, balls, strike), tick: 0, result: null });

export function playNextTick(simulation: Simulation): void {
  simulation.tick += 1;
  if (simulation.tick > MAX_TICKS) throw new Error("Strike exceeded its work bound");
  if (!playTick(simulation.shot, simulation.tick))
    simulation.result = resultOf(simulation.shot, simulation.tick);
}

/** Returns whether any ball is still moving. */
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
 * Resolves the events of one substep, earliest first. All balls have already moved to its end, so
 * each event moves its balls back to the contact, changes their speeds, and replays the rest of the
 * substep.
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

/**
 * Resolves the earliest hit on a pocket or cushion. Returns its time before the end of the substep,
 * or `NEVER` if there is none or if two balls meet earlier.
 */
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
    advanceBody(bodies, ball, -back);
    const beforeX = vx[ball]!;
    const beforeY = vy[ball]!;
    bounceOffCushion(bodies, ball, nx, ny, ball === cue ? shot.strike.side : 0);
    recordContact(shot.contacts, time, vx[ball]! - beforeX, vy[ball]! - beforeY, false);
    advanceBody(bodies, ball, back);
    resetContactTimes(shot.met, bodies, ball);
    shot.touched[ball] = 1;
    if (shot.first !== null) shot.rails.add(id);
  }
  if (ball === cue) {
    shot.spinX = 0;
    shot.spinY = 0;
  }
  return back;
}

/**
 * Resolves a contact of two balls. The cue ball's first contact also sets `first`, `firsts` and the
 * remaining spin.
 */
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
    resetContactTimes(shot.met, bodies, ball);
    shot.touched[ball] = 1;
  }
}

/** The cue ball's first contact: computes the spin that then carries it on or draws it back. */
function strikeFirst(shot: Shot, other: number, back: number): void {
  const { bodies, cue, slide, travelled, strike } = shot;
  const { vx, vy } = bodies;
  const speedX = vx[cue]!;
  const speedY = vy[cue]!;
  const closed = collidePair(bodies, cue, other, back);
  if (!closed) return;
  // Spin in thousandths of the ball's speed. On its way, the spin from the tip gradually becomes
  // natural roll.
  const struck = Math.trunc((strike.follow * 1250) / 8);
  const way = Math.trunc((slide * (Math.abs(1000 - struck) + 1000)) / 2000) + 1;
  const rolled = Math.min(1000, Math.trunc((travelled * 1000) / way));
  const spin = struck + Math.trunc(((1000 - struck) * rolled) / 1000);
  const gained = (speed: number, left: number) =>
    Math.trunc((2 * (Math.trunc((speed * spin) / 1000) - left)) / 7);
  shot.spinX = gained(speedX, vx[cue]!);
  shot.spinY = gained(speedY, vy[cue]!);
}

/**
 * Transfers 96 % of the closing speed. Returns false if the balls aren't approaching each other.
 */
function collidePair(bodies: Bodies, one: number, other: number, back: number): boolean {
  const { x, y, vx, vy, moving } = bodies;
  advanceBody(bodies, one, -back);
  advanceBody(bodies, other, -back);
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
  advanceBody(bodies, one, back);
  advanceBody(bodies, other, back);
  return closing > 0;
}

/**
 * Resolves several contacts at once, as in a rack, where the result of resolving them pair by pair
 * would depend on the order. Returns false and changes nothing if there is only one pair.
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
    advanceBody(bodies, ball, -earliest);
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
    advanceBody(bodies, ball, earliest);
    resetContactTimes(shot.met, bodies, ball);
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
  resetContactTimes(shot.met, bodies, cue);
}

/** Records touched balls in each tick, and rolling balls at intervals. */
function recordPlaces(shot: Shot, tick: number): void {
  const { order, bodies, cue, touched, trails } = shot;
  const spins = shot.spinX !== 0 || shot.spinY !== 0;
  for (const ball of order) {
    const isDue = tick % PLACE_EVERY === 0 || (ball === cue && spins && tick % CURVE_EVERY === 0);
    if (!touched[ball] && !(bodies.moving[ball] && isDue)) continue;
    recordPlace(trails[ball]!, bodies, ball, tick);
  }
}
