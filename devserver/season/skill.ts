import type { Ladder } from "../../src/domain/standing";
import { RANK_TIERS, type RankTier } from "../../src/domain/vocabulary";

/** How well somebody plays a game, and how little is known of it. */
export interface Skill {
  points: number;
  /** The real strength lies about so far above or below. It falls with each result. */
  doubt: number;
}

export const NEWCOMER: Skill = { points: 1000, doubt: 350 };
export const PLACEMENT_MATCHES = 3;

const SETTLED_DOUBT = 165;
const LEAST_DOUBT = 60;
/** So many points ahead, a player wins ten times as often as they lose. */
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

/** What a player has shown against each opponent: 1 for a win, 0.5 for a draw. */
export type Duel = { opponent: Skill; score: number };

/**
 * The skill after a match: what was expected moves it little, and so do a doubtful opponent and a
 * game of chance, whose weight is below 1.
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
    doubt: Math.max(LEAST_DOUBT, 1 / Math.sqrt(known)),
  };
}

/** Enough matches, and a strength that no longer jumps. */
export function isSettled({ doubt }: Skill, matches: number): boolean {
  return matches >= PLACEMENT_MATCHES && doubt <= SETTLED_DOUBT;
}

export function tierOf(points: number): RankTier {
  return RANK_TIERS.findLast((tier) => points >= TIERS_AT[tier]) ?? "bronze";
}

/** The way from one tier to the next. */
export function tierSpan(points: number): Pick<Ladder, "tierFloor" | "next"> {
  const tier = tierOf(points);
  const next = RANK_TIERS[RANK_TIERS.indexOf(tier) + 1];
  return { tierFloor: TIERS_AT[tier], next: next ? { tier: next, at: TIERS_AT[next] } : null };
}
