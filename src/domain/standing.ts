import { fields, isFlag, isNumber, oneOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { itemsOf, lenientReader, or, recordReader, strictReader, valuesOf } from "@/core/reading";
import { HONORS, type Honor, RANK_TIERS, type RankTier } from "./vocabulary";

/*
 * How far a player has come: in each game for good, and on the mountain that all climb together for
 * one season. The server works it out. Heights and distances are whole centimetres, times epoch
 * seconds, shares 0 to 1.
 */

/** One month of the Persian calendar, by the clocks of Tehran. */
export interface Season {
  key: string;
  startsAt: number;
  endsAt: number;
  daysLeft: number;
  /** `settling`: it is over, and its last results are being worked out. */
  recognitionState: "live" | "settling" | "settled";
}

export interface Mountain {
  /** The camps, lowest first. */
  campsCm: readonly number[];
  summitCm: number;
}

export interface PlayerStanding {
  level: number;
  levelProgress: number;
  xp: number;
  /** By game. */
  ranks: Readonly<Record<string, Ladder>>;
  /** This season's climb; null between seasons. */
  ascent: Ascent | null;
  /** How earlier seasons ended, newest first. */
  honors?: readonly SeasonHonor[];
}

/** A player's rank in one game, which outlives the seasons. */
export interface Ladder {
  /** Null while the player is still being placed. */
  tier: RankTier | null;
  /** It may still change a lot. */
  provisional: boolean;
  points: number;
  /** Where the tier begins. */
  tierFloor: number | null;
  /** Null at the highest tier. */
  next: { tier: RankTier; at: number } | null;
  matches: number;
  requiredMatches: number;
  lastPlayedAt?: number;
  /** This season's board of the game. */
  season?: { place: number | null; matches: number; requiredMatches: number } | null;
}

/** Where a player stands on the mountain. */
export interface Ascent {
  altitudeCm: number;
  /** The way from the highest camp that was reached to the next one, or to the summit. */
  floorCm: number;
  nextCm: number;
  /** 0 at the foot. */
  camp: number;
  summit: boolean;
  /** On the summit the arrow moves in place of the player. */
  arrowCm: number;
  place: number | null;
  /** Matches that counted; 0: not on the mountain yet. */
  results: number;
}

/** How a season ended for a player. */
export interface SeasonHonor {
  season: Season;
  honor: Honor | null;
  camp: number;
  summit: boolean;
}

const amount = or(isNumber, 0);
const flag = or(isFlag, false);
const isTier = oneOf(...RANK_TIERS);

export const readHonor = or(oneOf(...HONORS), null);

const SEASON_FIELDS = {
  key: (key: unknown) => `${key}`,
  startsAt: amount,
  endsAt: amount,
  daysLeft: amount,
  recognitionState: or(oneOf("live", "settling", "settled"), "live"),
};

export const readSeason = recordReader<Season>(SEASON_FIELDS);

/** How a season ended, for the tables of records that tell more of it. */
export const HONOR_FIELDS = {
  season: lenientReader<Season>(SEASON_FIELDS),
  honor: readHonor,
  camp: amount,
  summit: flag,
};

export const readMountain = recordReader<Mountain>({
  campsCm: itemsOf(or(isNumber, null)),
  summitCm: amount,
});

const readLadder = recordReader<Ladder>({
  tier: or(isTier, null),
  provisional: flag,
  points: amount,
  tierFloor: or(isNumber, null),
  next: or(fields({ tier: isTier, at: isNumber }), null),
  matches: amount,
  requiredMatches: amount,
  lastPlayedAt: or(isNumber, undefined),
  season: recordReader({ place: or(isNumber, null), matches: amount, requiredMatches: amount }),
});

export const readStanding = recordReader<PlayerStanding>({
  level: amount,
  levelProgress: amount,
  xp: amount,
  ranks: valuesOf(readLadder),
  ascent: recordReader<Ascent>({
    altitudeCm: amount,
    floorCm: amount,
    nextCm: amount,
    camp: amount,
    summit: flag,
    arrowCm: amount,
    place: or(isNumber, null),
    results: amount,
  }),
  honors: itemsOf(strictReader({ season: isRecord }, HONOR_FIELDS)),
});
