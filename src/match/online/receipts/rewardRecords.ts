import type { RankTier } from "@/domain/vocabulary";

/** What a match has earned, once the server has worked it out. */
export interface MatchRewards {
  state: "ready" | "none";
  /** Why there is nothing, such as `unrated`. */
  reason?: string;
  xp?: { base: number; bonus: number; bonusSource: string | null } | null;
  level?: {
    current: number;
    /** Share of the level, 0 to 1. */
    progress: number;
    xp: number;
    /** Null at the highest level. */
    nextLevelXp: number | null;
  } | null;
  missions: RewardMission[];
}

/** A mission that this match has moved on. */
export interface RewardMission {
  id: string;
  titleKey: string;
  gameId: string | null;
  period: "daily" | "weekly";
  before: number;
  after: number;
  target: number;
  completed: boolean;
}

/** How a match has changed the player's rank in its game. */
export interface RankResult {
  delta: number;
  before: number;
  total: number;
  /** Null while the player is still being placed. */
  tier: RankTier | null;
  decision: "accepted" | "insufficient" | "walkover" | "history_unavailable" | (string & {});
  matches: number;
  requiredMatches: number;
  ascent: AscentReceipt | null;
}

/** The step on the season's mountain. Heights and distances are whole centimetres. */
export interface AscentReceipt {
  beforeCm: number;
  afterCm: number;
  deltaCm: number;
  /** What the result would rise and fall, before a camp stops the fall. */
  gainCm: number;
  lossCm: number;
  /** On the summit the arrow moves in place of the player. */
  arrowBeforeCm: number;
  arrowAfterCm: number;
  onSummit: boolean;
  reachedSummit: boolean;
  reachedCamp: boolean;
  campAfter: number;
  factors: Record<"gate" | AscentFactor, number>;
}

export const ASCENT_FACTORS = ["strength", "air", "breath", "game", "pair", "relief"] as const;
export type AscentFactor = (typeof ASCENT_FACTORS)[number];

/** The change that counts: the arrow's on the summit, else the player's own. */
export function ascentChange(ascent: AscentReceipt): number {
  return ascent.onSummit ? ascent.arrowAfterCm - ascent.arrowBeforeCm : ascent.deltaCm;
}

export function isOnSummit({ onSummit, reachedSummit }: AscentReceipt): boolean {
  return onSummit || reachedSummit;
}

/** A change in whole metres, without its sign. */
export function changedMetres(cm: number): number {
  return Math.round(Math.abs(cm) / 100);
}
