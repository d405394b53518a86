import { type Bodies, FINE, isqrt, PARTS, SUBSTEPS } from "../rolling/bodies";

/**
 * A ball's position at a tick, plus a fraction in 64ths. Points with four numbers mark a contact or
 * a fall.
 */
export type PathPoint =
  [tick: number, x: number, y: number] | [tick: number, x: number, y: number, fraction: number];
export type BallPath = [id: number, points: PathPoint[]];
/**
 * `time` is in 64ths of a tick. `strength` is 1 to 100 for contacts of balls, −1 to −100 for
 * cushions.
 */
export type ShotContact = [time: number, strength: number];

/** Recorded times are in 64ths of a tick. */
export const MOMENTS = 64;
const MOMENT_PARTS = (SUBSTEPS * PARTS) / MOMENTS;
export const MAX_POINTS = 20;
export const MAX_CONTACTS = 20;
/** The change of speed, in fine units per substep, for one point of strength. */
const STRENGTH_STEP = 1600;
/**
 * Contacts are grouped into windows of this length, in 64ths of a tick. Only the strongest of each
 * is kept.
 */
const CONTACT_WINDOW = 256;

export const pointTime = ([tick, , , fraction = 0]: PathPoint) => tick + fraction / MOMENTS;

/** The recorded time of an event that lies `back` parts before the end of a substep. */
export function eventTime(tick: number, substep: number, back: number): number {
  const parts = ((tick - 1) * SUBSTEPS + substep + 1) * PARTS - back;
  return Math.floor((parts + MOMENT_PARTS / 2) / MOMENT_PARTS);
}

/** Marks of recorded points: `EVENT` is a contact or a fall, `REST` a ball that has stopped. */
const PLAIN = 0;
const EVENT = 1;
const REST = 2;

export interface Trail {
  times: number[];
  xs: number[];
  ys: number[];
  marks: number[];
}

export const openTrail = (x: number, y: number): Trail => ({
  times: [0],
  xs: [x],
  ys: [y],
  marks: [PLAIN],
});

/** A second position at the same time replaces the first, but keeps its `EVENT` mark. */
function record(trail: Trail, time: number, x: number, y: number, mark: number): void {
  const { times, xs, ys, marks } = trail;
  const last = times.length - 1;
  if (times[last] === time) {
    xs[last] = x;
    ys[last] = y;
    if (marks[last] !== EVENT) marks[last] = mark || marks[last]!;
    return;
  }
  times.push(time);
  xs.push(x);
  ys.push(y);
  marks.push(mark);
}

/** Records a contact that happened `back` parts of a substep ago. */
export function recordEvent(
  trail: Trail,
  { x, y, vx, vy }: Bodies,
  ball: number,
  time: number,
  back: number,
): void {
  const atX = x[ball]! - Math.trunc((vx[ball]! * back) / PARTS);
  const atY = y[ball]! - Math.trunc((vy[ball]! * back) / PARTS);
  record(trail, time, Math.floor(atX / FINE), Math.floor(atY / FINE), EVENT);
}

/** Ends the path at the pocket's centre. */
export function recordFall(trail: Trail, tick: number, [x, y]: readonly [number, number]): void {
  record(trail, tick * MOMENTS, x, y, PLAIN);
}

/**
 * Records the position at the end of a tick. A moving ball with a contact at exactly that time
 * already has it.
 */
export function recordPlace(
  trail: Trail,
  { x, y, moving }: Bodies,
  ball: number,
  tick: number,
): void {
  const time = tick * MOMENTS;
  const last = trail.times.length - 1;
  const hasEvent = trail.times[last] === time && trail.marks[last] === EVENT;
  if (hasEvent && moving[ball]) return;
  const mark = moving[ball] ? PLAIN : REST;
  record(trail, time, Math.floor(x[ball]! / FINE), Math.floor(y[ball]! / FINE), mark);
}

/** The strongest contact of each time window. Balls and cushions have separate windows. */
export type Contacts = Map<number, ShotContact>;

export function recordContact(
  contacts: Contacts,
  time: number,
  dvx: number,
  dvy: number,
  isBall: boolean,
): void {
  const change = isqrt(dvx * dvx + dvy * dvy);
  if (change === 0) return;
  const strength = Math.min(100, 1 + Math.trunc(change / STRENGTH_STEP));
  const bucket = Math.floor(time / CONTACT_WINDOW) * 2 + (isBall ? 1 : 0);
  const heard = contacts.get(bucket);
  if (heard && Math.abs(heard[1]) >= strength) return;
  contacts.set(bucket, [time, isBall ? strength : -strength]);
}

const byTime = ([one]: ShotContact, [other]: ShotContact) => one - other;

export function pickContacts(contacts: Contacts): ShotContact[] {
  const [first, ...others] = [...contacts.values()].sort(byTime);
  if (!first || others.length < MAX_CONTACTS) return first ? [first, ...others] : [];
  const strongest = others.sort(
    (one, other) => Math.abs(other[1]) - Math.abs(one[1]) || byTime(one, other),
  );
  return [first, ...strongest.slice(0, MAX_CONTACTS - 1)].sort(byTime);
}

/**
 * Reduces a path to `MAX_POINTS`: contacts are kept first, then the points that deviate most from
 * a straight line.
 */
export function thinPath({ times, xs, ys, marks }: Trail): PathPoint[] {
  const last = times.length - 1;
  const all = times.map((_, index) => index);
  let kept = all;
  if (all.length > MAX_POINTS) {
    const keys = all.filter((index) => index > 0 && index < last && marks[index] !== PLAIN);
    const crowded = keys.length > MAX_POINTS - 2;
    const candidates = crowded ? keys : all;
    kept = crowded ? [0, last] : [0, ...keys, last];
    while (kept.length < MAX_POINTS) {
      const place = farthest(candidates, kept);
      if (place === null) break;
      kept = [...kept, place].sort((one, other) => one - other);
    }
  }
  return kept.map((index) => {
    const time = times[index]!;
    const tick = Math.floor(time / MOMENTS);
    const fraction = time % MOMENTS;
    const isPlain = marks[index] !== EVENT && fraction === 0;
    return isPlain ? [tick, xs[index]!, ys[index]!] : [tick, xs[index]!, ys[index]!, fraction];
  });

  /** The candidate that deviates most from the straight lines between the kept points. */
  function farthest(candidates: readonly number[], between: readonly number[]): number | null {
    let found: number | null = null;
    let most = 0;
    let gap = 0;
    for (const index of candidates) {
      while (gap < between.length - 1 && between[gap + 1]! <= index) gap += 1;
      const from = between[gap]!;
      const to = between[gap + 1];
      if (to === undefined || index === from) continue;
      const away = deviation(xs, from, to, index) ** 2 + deviation(ys, from, to, index) ** 2;
      if (away <= most) continue;
      most = away;
      found = index;
    }
    return found;
  }

  function deviation(at: readonly number[], from: number, to: number, index: number): number {
    const passed = times[index]! - times[from]!;
    const way = (at[to]! - at[from]!) * passed;
    return at[index]! - at[from]! - Math.trunc(way / Math.max(1, times[to]! - times[from]!));
  }
}
