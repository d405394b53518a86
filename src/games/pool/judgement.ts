import type { ShotResult } from "../cue/shot";
import type { BallPosition } from "../cue/tablePhysics";

/** 1 for solids, 2 for stripes, 0 for neither. */
export type Group = 0 | 1 | 2;

export const EIGHT = 8;

export const poolReasons = [
  "legal_break",
  "break_eight",
  "illegal_break",
  "stalemate",
  "scratch",
  "no_contact",
  "wrong_first",
  "no_rail",
  "early_eight",
  "wrong_pocket",
  "called_eight",
  "potted",
  "no_pot",
] as const;
export type PoolReason = (typeof poolReasons)[number];

export const poolNextSteps = ["continue", "pass", "ball_in_hand", "rerack", "win", "lose"] as const;
export type PoolNextStep = (typeof poolNextSteps)[number];

export interface PoolVerdict {
  next: PoolNextStep;
  reason: PoolReason;
  /** The group that this shot assigns to the shooter, if any. */
  assigned: 1 | 2 | null;
}

/**
 * A break that pots nothing must drive at least this many balls to a cushion. Otherwise the balls
 * are racked again.
 */
const BREAK_RAILS = 4;

export const groupOf = (id: number): Group => (id > EIGHT ? 2 : id > 0 && id < EIGHT ? 1 : 0);

/**
 * The balls that a player with this group may hit first. Once the group is cleared, this is the
 * eight.
 */
export function poolTargets(balls: readonly BallPosition[], group: Group): number[] {
  const ids = balls.map(([id]) => id).sort((one, other) => one - other);
  const own = ids.filter((id) => groupOf(id) !== 0 && (group === 0 || groupOf(id) === group));
  return own.length > 0 ? own : ids.filter((id) => id === EIGHT);
}

export const isOnEight = (targets: readonly number[]) =>
  targets.length === 1 && targets[0] === EIGHT;

const verdict = (
  next: PoolNextStep,
  reason: PoolReason,
  assigned: PoolVerdict["assigned"] = null,
): PoolVerdict => ({ next, reason, assigned });

/** `balls` are the positions before the shot. `call` is the pocket called for the eight. */
export function judgePoolShot(
  balls: readonly BallPosition[],
  { first, rails, pots }: Pick<ShotResult, "first" | "rails" | "pots">,
  breaking: boolean,
  group: Group,
  call: number | null,
): PoolVerdict {
  const fallen = pots.map(([id]) => id);
  const scratch = fallen.includes(0);
  const objects = fallen.filter((id) => id !== 0);
  const targets = poolTargets(balls, group);
  const onEight = !breaking && isOnEight(targets);
  const isCall = onEight ? Number.isInteger(call) && call! >= 0 && call! <= 5 : call === null;
  if (!isCall) throw new RangeError("Invalid call");

  if (breaking) {
    const driven = rails.filter((id) => id !== 0).length;
    if (objects.length === 0 && driven < BREAK_RAILS) return verdict("rerack", "illegal_break");
    if (scratch) return verdict("ball_in_hand", "scratch");
    if (objects.length === 0) return verdict("pass", "legal_break");
    return verdict("continue", objects.includes(EIGHT) ? "break_eight" : "legal_break");
  }

  const foul = foulOf(first, targets, scratch, fallen.length === 0 && rails.length === 0);
  const eight = pots.find(([id]) => id === EIGHT);
  if (eight && !onEight) return verdict("lose", "early_eight");
  if (eight && foul) return verdict("lose", foul);
  if (eight) {
    return eight[1] === call ? verdict("win", "called_eight") : verdict("lose", "wrong_pocket");
  }
  if (foul) return verdict("ball_in_hand", foul);
  const groups = new Set(objects.map(groupOf));
  if (group !== 0) {
    return groups.has(group) ? verdict("continue", "potted") : verdict("pass", "no_pot");
  }
  if (groups.size === 0) return verdict("pass", "no_pot");
  const [only] = groups;
  return verdict("continue", "potted", groups.size === 1 ? (only as 1 | 2) : null);
}

function foulOf(
  first: number | null,
  targets: readonly number[],
  scratch: boolean,
  isDead: boolean,
): PoolReason | null {
  if (scratch) return "scratch";
  if (first === null) return "no_contact";
  if (!targets.includes(first)) return "wrong_first";
  return isDead ? "no_rail" : null;
}
