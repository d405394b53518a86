import { type Bodies, FINE, PARTS, reachTime } from "./bodies";

/** No contact within the requested time. */
export const NEVER = -1;

/** The contacts found in a substep, as parallel arrays with `count` valid entries. */
export interface Meetings {
  readonly left: number[];
  readonly right: number[];
  /** Time of the contact, in parts before the end of the substep. */
  readonly back: number[];
  count: number;
  /**
   * For each pair, the first substep in which a contact is possible. Skips most checks, because
   * most pieces are far apart.
   */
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
 * Finds all contacts in the last `window` parts of substep `now`, except for the pair that met
 * last. Returns the index of the earliest one (the first in case of a tie), or -1.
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

/** Resets the cached distances of a piece that was hit or accelerated. */
export function resetContactTimes(
  { apartUntil }: Meetings,
  { moving }: Bodies,
  body: number,
): void {
  const all = moving.length;
  for (let other = 0; other < all; other += 1) {
    apartUntil[body * all + other] = 0;
    apartUntil[other * all + body] = 0;
  }
}

/**
 * Returns for how many substeps, this one included, the pieces are too far apart to meet, provided
 * that their speeds don't increase.
 */
function apartFor({ x, y, vx, vy, radius }: Bodies, one: number, other: number): number {
  const reach = (radius[one]! + radius[other]!) * FINE;
  const alongX =
    (Math.abs(x[other]! - x[one]!) - reach) / (Math.abs(vx[one]!) + Math.abs(vx[other]!));
  const alongY =
    (Math.abs(y[other]! - y[one]!) - reach) / (Math.abs(vy[one]!) + Math.abs(vy[other]!));
  // Positions are those at the end of this substep, so subtract the distance already moved in it.
  return Math.ceil(Math.max(alongX, alongY)) - 1;
}

/**
 * Returns the time of the contact in parts before the end of the substep, or `NEVER`. Checks only
 * the last `window` parts.
 */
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
