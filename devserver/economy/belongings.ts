import type texts from "../../src/i18n/texts/economy.en";
import type { Goal } from "./goals";

/** All that playing has brought a player, besides their standing. Times are epoch seconds. */
export interface Belongings {
  /** All that ever came to the player's gems, or went from them, oldest first. */
  ledger: Movement[];
  /** By id; those that nothing has happened to are left out. */
  missions: Map<string, MissionRecord>;
  trail: Trail;
  wardrobe: Wardrobe;
  /** Boosters that are not used yet, by slug. */
  boosters: Map<string, number>;
  /** The booster at work. */
  boost: { multiplier: number; expiresAt: number } | null;
}

export interface Movement {
  /** Below zero for what was spent. */
  gems: number;
  reason: keyof (typeof texts)["economy"]["reason"];
  /** What it was for: a mission, a step, an item of the shop. */
  of: string;
  at: number;
}

/** How far a player has come with a mission of one day or week. */
export interface MissionRecord {
  goal: Goal;
  /** The number of that day or week. */
  span: number;
  progress: number;
  /** A loss is recorded that a win can make good. */
  armed: boolean;
  claimed: boolean;
}

/** The steps of a week: one a day, for whoever has finished a ranked match. */
export interface Trail {
  week: number;
  /** How many were taken in it. */
  claimed: number;
  /** The days of the last step and of the last ranked match. */
  claimedOn: number;
  finishedOn: number;
}

/** The looks that a player may wear, by slug. */
export interface Wardrobe {
  /** Theirs for good. */
  owned: Set<string>;
  /** The ends of loans. */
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
