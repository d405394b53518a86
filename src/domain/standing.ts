import { fields, isFlag, isNumber, oneOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { itemsOf, lenientReader, or, recordReader, strictReader, valuesOf } from "@/core/reading";
import { HONORS, type Honor, RANK_TIERS, type RankTier } from "./vocabulary";

/*
 * A player's progress: a permanent rank in each game, and each season a climb on a mountain that
 * all players share. The server computes all of it. Heights and distances are whole centimetres,
 * times epoch seconds, and ratios 0 to 1.
 */

/** One month of the Persian calendar, in Tehran time. */
export interface Season {
  key: string;
  startsAt: number;
  endsAt: number;
  daysLeft: number;
  /** `settling`: the season is over, but its results aren't final yet. */
  recognitionState: "live" | "settling" | "settled";
}

export interface Mountain {
  /** Lowest first. */
  campsCm: readonly number[];
  summitCm: number;
}

export interface PlayerStanding {
  level: number;
  levelProgress: number;
  xp: number;
  /** By game id. */
  ranks: Readonly<Record<string, Ladder>>;
  /** Null between seasons. */
  ascent: Ascent | null;
  /** Results of earlier seasons, newest first. */
  honors?: readonly SeasonHonor[];
}

/** A player's rank in one game. It doesn't end with the season. */
export interface Ladder {
  /** Null until the player has played the required matches. */
  tier: RankTier | null;
  /** True while the rank is still uncertain. */
  provisional: boolean;
  points: number;
  /** Points at which the tier starts. */
  tierFloor: number | null;
  /** Null at the highest tier. */
  next: { tier: RankTier; at: number } | null;
  matches: number;
  requiredMatches: number;
  lastPlayedAt?: number;
  /** The player's place on this season's leaderboard of the game. */
  season?: { place: number | null; matches: number; requiredMatches: number } | null;
}

/** A player's position on the mountain. */
export interface Ascent {
  altitudeCm: number;
  /** The last camp that was reached, and the next one or the summit. */
  floorCm: number;
  nextCm: number;
  /** 0 before the first camp. */
  camp: number;
  summit: boolean;
  /**
   * Distance that the player's arrow has flown. It grows instead of the altitude once the player is
   * on the summit.
   */
  arrowCm: number;
  place: number | null;
  /** Number of matches that counted. With 0 the player isn't on the mountain yet. */
  results: number;
}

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

/** Shared by the readers of records with a season's result. */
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
