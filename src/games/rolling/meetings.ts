import { type Bodies, FINE, PARTS, reachTime } from "./bodies";

/** No meeting within the time that was asked for. */
export const NEVER = -1;

/** Who meets whom in a substep: pairs, and when, as far as `count`. */
export interface Meetings {
  readonly left: number[];
  readonly right: number[];
  /** In parts before the end of the substep. */
  readonly back: number[];
  count: number;
  /** The substep before which two pieces cannot meet: most are far apart most of the time. */
  readonly apartUntil: Float64Array;
}

export const createMeetings = ({ moving }: Bodies): Meetings => ({
  left: [],
  right: [],
  back: [],
  count: 0,
  apartUntil: new Float64Array(moving.length ** 2),
});

/**
 * Lists the meetings within the last `window` parts of substep `now`, and answers which is the earliest:
 * the first one found, where several are. Below 0 there is none. The pair that met last is left out.
 */
export function findMeetings(
  meetings: Meetings,
  bodies: Bodies,
  order: readonly number[],
  now: number,
  window: number,
  lastLeft: number,
  lastRight: number,
): number {
  const { moving } = bodies;
  const { apartUntil } = meetings;
  const all = moving.length;
  let earliest = -1;
  let most = NEVER;
  meetings.count = 0;
  for (let i = 0; i < order.length; i += 1) {
    const left = order[i]!;
    for (let j = i + 1; j < order.length; j += 1) {
      const right = order[j]!;
      if (!moving[left] && !moving[right]) continue;
      const pair = left * all + right;
      if (apartUntil[pair]! > now || (left === lastLeft && right === lastRight)) continue;
      const apart = apartFor(bodies, left, right);
      if (apart > 0) {
        apartUntil[pair] = now + apart;
        continue;
      }
      const back = contactTime(bodies, left, right, window);
      if (back === NEVER) continue;
      if (back > most) {
        most = back;
        earliest = meetings.count;
      }
      meetings.left[meetings.count] = left;
      meetings.right[meetings.count] = right;
      meetings.back[meetings.count] = back;
      meetings.count += 1;
    }
  }
  return earliest;
}

/** A piece that was hit, or has gained speed, may meet others sooner than was thought. */
export function expectAnew({ apartUntil }: Meetings, { moving }: Bodies, body: number): void {
  const all = moving.length;
  for (let other = 0; other < all; other += 1) {
    apartUntil[body * all + other] = 0;
    apartUntil[other * all + body] = 0;
  }
}

/**
 * For how many substeps, this one included, two pieces surely don't meet, as long as nothing but
 * friction changes their speed: they are too far apart along x or along y.
 */
function apartFor({ x, y, vx, vy, radius }: Bodies, one: number, other: number): number {
  const reach = (radius[one]! + radius[other]!) * FINE;
  const alongX =
    (Math.abs(x[other]! - x[one]!) - reach) / (Math.abs(vx[one]!) + Math.abs(vx[other]!));
  const alongY =
    (Math.abs(y[other]! - y[one]!) - reach) / (Math.abs(vy[one]!) + Math.abs(vy[other]!));
  // Both stand at the end of the substep: the way that they came in it is taken off.
  return Math.ceil(Math.max(alongX, alongY)) - 1;
}

/** When two pieces meet within the last `window` parts of a substep, counted back from its end. */
function contactTime(
  { x, y, vx, vy, radius }: Bodies,
  one: number,
  other: number,
  window: number,
): number {
  const reach = radius[one]! + radius[other]!;
  const dx = x[other]! - x[one]!;
  const rvx = vx[one]! - vx[other]!;
  if (Math.abs(dx) > reach * FINE + Math.abs(rvx)) return NEVER;
  const dy = y[other]! - y[one]!;
  const rvy = vy[one]! - vy[other]!;
  if (Math.abs(dy) > reach * FINE + Math.abs(rvy)) return NEVER;
  const span = window / PARTS;
  const fromX = (dx + rvx * span) / FINE;
  const fromY = (dy + rvy * span) / FINE;
  const time = reachTime(fromX, fromY, rvx / FINE, rvy / FINE, reach);
  return time > span ? NEVER : window - Math.floor(time * PARTS);
}
