import { type Bodies, FINE, isqrt, PARTS, SUBSTEPS } from "../rolling/bodies";

/** Where a ball was at a tick, and so many 64ths of one later. Four numbers mark a touch or a fall. */
export type PathPoint =
  [tick: number, x: number, y: number] | [tick: number, x: number, y: number, fraction: number];
export type BallPath = [id: number, points: PathPoint[]];
/** When something was hit, in 64ths of a tick, and how hard: 1 to 100 for balls, below 0 for cushions. */
export type ShotContact = [time: number, strength: number];

/** Recorded moments are so many to a tick. */
export const MOMENTS = 64;
const MOMENT_PARTS = (SUBSTEPS * PARTS) / MOMENTS;
export const MOST_POINTS = 20;
export const MOST_CONTACTS = 20;
/** The speed that a touch must change for one more step of its strength. */
const STRENGTH_STEP = 1600;
/** Of touches this near to each other only the strongest is heard. */
const HEARD_APART = 256;

export const pointTime = ([tick, , , fraction = 0]: PathPoint) => tick + fraction / MOMENTS;

/** The moment of something that happened `back` parts before the end of a substep. */
export function eventTime(tick: number, substep: number, back: number): number {
  const parts = ((tick - 1) * SUBSTEPS + substep + 1) * PARTS - back;
  return Math.floor((parts + MOMENT_PARTS / 2) / MOMENT_PARTS);
}

/** What is known of a moment beside the place: `EVENT` is a touch or a fall, `REST` the end of a way. */
const PLAIN = 0;
const EVENT = 1;
const REST = 2;

/** The way of one ball, moment by moment. */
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

/** A later place at the same moment takes the earlier one's, and its mark. */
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

/** Records a touch that lies `back` parts behind where the ball is now. */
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

/** The end of a ball's way: the pocket that took it. */
export function recordFall(trail: Trail, tick: number, [x, y]: readonly [number, number]): void {
  record(trail, tick * MOMENTS, x, y, PLAIN);
}

/** Records where a ball is at the end of a tick, unless a touch at that very moment says it. */
export function recordPlace(
  trail: Trail,
  { x, y, moving }: Bodies,
  ball: number,
  tick: number,
): void {
  const time = tick * MOMENTS;
  const last = trail.times.length - 1;
  const told = trail.times[last] === time && trail.marks[last] === EVENT;
  if (told && moving[ball]) return;
  const mark = moving[ball] ? PLAIN : REST;
  record(trail, time, Math.floor(x[ball]! / FINE), Math.floor(y[ball]! / FINE), mark);
}

/** The touches of a shot: of each short while the strongest one, balls and cushions apart. */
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
  const bucket = Math.floor(time / HEARD_APART) * 2 + (isBall ? 1 : 0);
  const heard = contacts.get(bucket);
  if (heard && Math.abs(heard[1]) >= strength) return;
  contacts.set(bucket, [time, isBall ? strength : -strength]);
}

const byTime = ([one]: ShotContact, [other]: ShotContact) => one - other;

/** The first touch and the strongest others. */
export function pickContacts(contacts: Contacts): ShotContact[] {
  const [first, ...others] = [...contacts.values()].sort(byTime);
  if (!first || others.length < MOST_CONTACTS) return first ? [first, ...others] : [];
  const strongest = others.sort(
    (one, other) => Math.abs(other[1]) - Math.abs(one[1]) || byTime(one, other),
  );
  return [first, ...strongest.slice(0, MOST_CONTACTS - 1)].sort(byTime);
}

/** A way in at most twenty points: touches first, then whatever lies farthest from the line between. */
export function thinPath({ times, xs, ys, marks }: Trail): PathPoint[] {
  const last = times.length - 1;
  const all = times.map((_, index) => index);
  let kept = all;
  if (all.length > MOST_POINTS) {
    const keys = all.filter((index) => index > 0 && index < last && marks[index] !== PLAIN);
    const crowded = keys.length > MOST_POINTS - 2;
    const candidates = crowded ? keys : all;
    kept = crowded ? [0, last] : [0, ...keys, last];
    while (kept.length < MOST_POINTS) {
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

  /** The candidate that lies farthest from where the kept points around it would put the ball. */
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
