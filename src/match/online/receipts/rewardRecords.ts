import type { RankTier } from "@/domain/vocabulary";

export interface MatchRewards {
  state: "ready" | "none";
  /** Why there are none, such as `unrated`. */
  reason?: string;
  xp?: { base: number; bonus: number; bonusSource: string | null } | null;
  level?: {
    current: number;
    /** Progress within the level, from 0 to 1. */
    progress: number;
    xp: number;
    /** Null at the highest level. */
    nextLevelXp: number | null;
  } | null;
  missions: RewardMission[];
}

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

export interface RankResult {
  delta: number;
  before: number;
  total: number;
  /** Null until the player has played enough matches for a rank. */
  tier: RankTier | null;
  decision: "accepted" | "insufficient" | "walkover" | "history_unavailable" | (string & {});
  matches: number;
  requiredMatches: number;
  ascent: AscentReceipt | null;
}

/** The player's progress on the season's mountain. Heights and distances are whole centimetres. */
export interface AscentReceipt {
  beforeCm: number;
  afterCm: number;
  deltaCm: number;
  /** Gain and loss before a camp limits the loss. */
  gainCm: number;
  lossCm: number;
  /** On the summit, the arrow moves instead of the player. */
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

/** The change to show: the arrow's on the summit, otherwise the player's own. */
export function ascentChange(ascent: AscentReceipt): number {
  return ascent.onSummit ? ascent.arrowAfterCm - ascent.arrowBeforeCm : ascent.deltaCm;
}

export function isOnSummit({ onSummit, reachedSummit }: AscentReceipt): boolean {
  return onSummit || reachedSummit;
}

/** The absolute change in whole metres. */
export function changedMetres(cm: number): number {
  return Math.round(Math.abs(cm) / 100);
}
