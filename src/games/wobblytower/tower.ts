/** All positions are horizontal, in centimetres from the middle of the base. */
export const BASE_HALF_WIDTH = 800;
export const FLOOR_HALF_WIDTH = 500;
export const TOWER_FLOORS = 16;

/** How far the hanging floor swings to each side, by the number of standing floors. */
const SWING_AMPLITUDES = [300, 300, 380, 500, 600, 700];
export const SWING_PERIOD_MS = 4000;
const MIN_SWING_PERIOD_MS = 2800;
/** Each standing floor shortens the period by this. */
const PERIOD_STEP_MS = 80;
/** The time from a drop until the next floor is ready. */
export const READY_DELAY_MS = 1100;

export const swingAmplitude = (floors: number) =>
  SWING_AMPLITUDES[Math.min(floors, SWING_AMPLITUDES.length - 1)]!;

export const swingPeriod = (floors: number) =>
  Math.max(MIN_SWING_PERIOD_MS, SWING_PERIOD_MS - PERIOD_STEP_MS * floors);

/** The offset of the hanging floor for the rules, in whole centimetres. */
export function swingOffset(timeMs: number, phaseMs: number, floors: number): number {
  const amplitude = swingAmplitude(floors);
  const way = Math.trunc(swingWay(timeMs, phaseMs, floors));
  return way <= 2 * amplitude ? way - amplitude : 3 * amplitude - way;
}

/** The offset for drawing, which may be a fraction of a centimetre. */
export function drawnSwingOffset(timeMs: number, phaseMs: number, floors: number): number {
  const amplitude = swingAmplitude(floors);
  const way = swingWay(timeMs, phaseMs, floors);
  return way <= 2 * amplitude ? way - amplitude : 3 * amplitude - way;
}

/**
 * The distance travelled since the floor was at its left end. A whole period is four times the
 * amplitude.
 */
function swingWay(timeMs: number, phaseMs: number, floors: number): number {
  const period = swingPeriod(floors);
  const since = (((timeMs + phaseMs) % period) + period) % period;
  return (4 * swingAmplitude(floors) * since) / period;
}

/** The later of two times. Unknown times count as 0. */
export const laterOf = (one: number | null | undefined, other: number | null | undefined) =>
  Math.max(one ?? 0, other ?? 0);

export const topCentreOf = (centres: readonly number[]) => centres.at(-1) ?? 0;

export interface CollapseRecord {
  /** The lowest joint that fails. Joint 0 is on the base. */
  joint: number;
  /** 1 if the upper part tips to the right, −1 to the left. */
  side: 1 | -1;
  /** The edge over which it tips. */
  pivot: number;
}

/** The support below a floor. `low` and `high` are the ends of the contact area. */
interface Joint {
  low: number;
  high: number;
  /** The edges of the floor or base below. */
  left: number;
  right: number;
  /** The number of floors above the joint, and the sum of their positions. */
  above: number;
  total: number;
}

function jointsOf(centres: readonly number[]): Joint[] {
  let total = centres.reduce((sum, centre) => sum + centre, 0);
  return centres.map((centre, index) => {
    const [support, half] =
      index === 0 ? [0, BASE_HALF_WIDTH] : [centres[index - 1]!, FLOOR_HALF_WIDTH];
    const [left, right] = [support - half, support + half];
    const joint = {
      low: Math.max(left, centre - FLOOR_HALF_WIDTH),
      high: Math.min(right, centre + FLOOR_HALF_WIDTH),
      left,
      right,
      above: centres.length - index,
      total,
    };
    total -= centre;
    return joint;
  });
}

/** The lowest joint that fails, or null if the tower stands. */
export function findCollapse(centres: readonly number[]): CollapseRecord | null {
  const joints = jointsOf(centres);
  const joint = joints.findIndex(
    ({ low, high, above, total }) => !(low < high && above * low < total && total < above * high),
  );
  if (joint < 0) return null;
  const { low, high, left, right, above, total } = joints[joint]!;
  const side = 2 * total >= above * (low + high) ? 1 : -1;
  const touches = low < high;
  const pivot = side === 1 ? (touches ? high : right) : touches ? low : left;
  return { joint, side, pivot };
}

/**
 * The range of offsets in which the next floor holds. Both ends are already too far. Null if there
 * is no such offset.
 */
export function safeWindow(centres: readonly number[]): [low: number, high: number] | null {
  const top = topCentreOf(centres);
  const half = centres.length === 0 ? BASE_HALF_WIDTH : FLOOR_HALF_WIDTH;
  let low = top - half;
  let high = top + half;
  for (const joint of jointsOf(centres)) {
    low = Math.max(low, (joint.above + 1) * joint.low - joint.total);
    high = Math.min(high, (joint.above + 1) * joint.high - joint.total);
  }
  const reach = swingAmplitude(centres.length) + 1;
  low = Math.max(low - top, -reach);
  high = Math.min(high - top, reach);
  return high - low >= 2 ? [low, high] : null;
}

/**
 * The contact area of a joint (null if there is none), and the centre of mass of everything above
 * it.
 */
export function jointSupport(centres: readonly number[], joint: number) {
  const { low, high, above, total } = jointsOf(centres)[joint]!;
  const contact: [number, number] | null = low < high ? [low, high] : null;
  return { contact, centreOfMass: total / above };
}
