import type { Ladder } from "../../src/domain/standing";
import { RANK_TIERS, type RankTier } from "../../src/domain/vocabulary";

/** Estimated skill in one game. */
export interface Skill {
  points: number;
  /** Uncertainty of `points`, as a standard deviation. Each result lowers it. */
  doubt: number;
}

export const NEWCOMER: Skill = { points: 1000, doubt: 350 };
export const PLACEMENT_MATCHES = 3;

const SETTLED_DOUBT = 165;
const MIN_DOUBT = 60;
/** With a lead of this many points, a player wins ten times as often as they lose. */
const TENFOLD_POINTS = 400;
const SCALE = Math.LN10 / TENFOLD_POINTS;

const TIERS_AT: Record<RankTier, number> = {
  bronze: 700,
  silver: 950,
  gold: 1100,
  diamond: 1250,
  master: 1400,
  legend: 1550,
};

/** A result against one opponent: 1 for a win, 0.5 for a draw, 0 for a loss. */
export type Duel = { opponent: Skill; score: number };

/**
 * Returns the skill after a match. Expected results change it little. So do opponents of uncertain
 * skill and games of chance, which have a weight below 1.
 */
export function skillAfter(skill: Skill, duels: readonly Duel[], weight: number): Skill {
  let information = 0;
  let surprise = 0;
  for (const { opponent, score } of duels) {
    const trust = 1 / Math.sqrt(1 + 3 * ((SCALE * opponent.doubt) / Math.PI) ** 2);
    const chance = 1 / (1 + Math.exp(-SCALE * trust * (skill.points - opponent.points)));
    information += weight * (SCALE * trust) ** 2 * chance * (1 - chance);
    surprise += weight * trust * (score - chance);
  }
  const known = 1 / skill.doubt ** 2 + information;
  return {
    points: Math.max(0, skill.points + (SCALE / known) * surprise),
    doubt: Math.max(MIN_DOUBT, 1 / Math.sqrt(known)),
  };
}

/** Whether enough matches were played and the estimate is stable. */
export function isSettled({ doubt }: Skill, matches: number): boolean {
  return matches >= PLACEMENT_MATCHES && doubt <= SETTLED_DOUBT;
}

export function tierOf(points: number): RankTier {
  return RANK_TIERS.findLast((tier) => points >= TIERS_AT[tier]) ?? "bronze";
}

/** The lower bound of the current tier, and the next tier. */
export function tierSpan(points: number): Pick<Ladder, "tierFloor" | "next"> {
  const tier = tierOf(points);
  const next = RANK_TIERS[RANK_TIERS.indexOf(tier) + 1];
  return { tierFloor: TIERS_AT[tier], next: next ? { tier: next, at: TIERS_AT[next] } : null };
}
