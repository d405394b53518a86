import type texts from "../../src/i18n/texts/economy.en";
import type { Goal } from "./goals";

/**
 * Everything that a player has earned or bought, except their standing. Times are epoch seconds.
 */
export interface Belongings {
  /** Every change of the gem balance, oldest first. */
  ledger: Movement[];
  /** Keyed by id. Missions without progress have no entry. */
  missions: Map<string, MissionRecord>;
  trail: Trail;
  wardrobe: Wardrobe;
  /** Unused boosters: slug → count. */
  boosters: Map<string, number>;
  /** The active booster. */
  boost: { multiplier: number; expiresAt: number } | null;
}

export interface Movement {
  /** Negative for purchases. */
  gems: number;
  reason: keyof (typeof texts)["economy"]["reason"];
  /** What it was for: a mission, a step of the trail, or an item of the shop. */
  of: string;
  at: number;
}

/** Progress on a daily or weekly mission. */
export interface MissionRecord {
  goal: Goal;
  /** The number of that day or week. */
  span: number;
  progress: number;
  /** The player has lost a match, so the next win completes the mission. */
  armed: boolean;
  claimed: boolean;
}

/** The weekly trail: one reward per day, for players who have finished a ranked match. */
export interface Trail {
  week: number;
  /** Number of steps taken in this week. */
  claimed: number;
  /** The day of the last step, and of the last ranked match. */
  claimedOn: number;
  finishedOn: number;
}

/** Frames, banners and name colours that a player may wear, by slug. */
export interface Wardrobe {
  /** Owned permanently. */
  owned: Set<string>;
  /** Borrowed items and when each loan ends. */
  loans: Map<string, number>;
}

export function newBelongings(): Belongings {
  return {
    ledger: [],
    missions: new Map(),
    trail: { week: 0, claimed: 0, claimedOn: 0, finishedOn: 0 },
    wardrobe: { owned: new Set(), loans: new Map() },
    boosters: new Map(),
    boost: null,
  };
}
