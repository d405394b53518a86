import type { AllianceSummary } from "@/domain/alliances";
import type { PlayerCard } from "@/domain/people";
import type { Mountain, PlayerStanding, Season, SeasonHonor } from "@/domain/standing";
import type { Honor, RankTier } from "@/domain/vocabulary";

/*
 * Season data as the server sends it. Lengths are whole centimetres, and times are epoch seconds.
 */

export interface CurrentSeason {
  /** Null between seasons. */
  season: Season | null;
  /** The signed-in player's standing, or null for guests. */
  standing: PlayerStanding | null;
  mountain: Mountain | null;
  guide: ClimbGuide | null;
  /** By game id: how much today's next result counts, 0 to 1. */
  breaths: Readonly<Record<string, number>>;
}

/** The rules for how results move a player on the mountain. Rates and factors are 0 to 1. */
export interface ClimbGuide {
  /** The rating of an opponent against whom a win moves the player by exactly `winCm`. */
  strengthPivot: number;
  /** Starts with the band below the first camp, followed by one per camp. */
  bands: readonly ClimbBand[];
  breath: { floor: number; winCost: number; drawCost: number };
  /**
   * The first matches against the same opponent count fully, and later ones are reduced by these
   * factors.
   */
  pair: { fullMeetings: number; factors: readonly number[] };
  arrowLossRate: number;
  lastArcherPlace: number;
  minHonorClimbers: number;
  /** How many members count for their alliance, and after how many hours of membership. */
  alliance: { top: number; tenureHours: number };
}

export interface ClimbBand {
  floorCm: number;
  winCm: number;
  /** The part of the height above the last camp that a loss takes away. */
  lossRate: number;
}

export interface AscentEntry {
  player: PlayerCard;
  rank: number | null;
  altitudeCm: number;
  arrowCm: number;
  camp: number;
  summit: boolean;
}

export interface AscentBoard {
  season: Season | null;
  mountain: Mountain | null;
  /** Highest first. */
  entries: readonly AscentEntry[];
  /** Players around the viewer. */
  neighbours: readonly AscentEntry[];
  friends: readonly AscentEntry[];
  own: AscentEntry | null;
  /** True if the server has more entries. */
  hasMore: boolean;
}

export interface LadderEntry {
  player: PlayerCard;
  rank: number;
  /** Null if this client doesn't know the tier. */
  tier: RankTier | null;
  points: number;
}

/** A game's best players who have been active this season. */
export interface LadderBoard {
  season: Season | null;
  gameId: string;
  entries: readonly LadderEntry[];
  own: Omit<LadderEntry, "tier"> | null;
  hasMore: boolean;
}

/** The signed-in player's result in an earlier season. */
export interface SeasonResult extends SeasonHonor {
  altitudeCm: number;
  arrowCm: number;
  /** The highest altitude that the player reached during the season. */
  peakCm: number;
  place: number;
  results: number;
  wins: number;
}

export interface SeasonResults {
  /** Newest first. */
  entries: SeasonResult[];
  nextCursor: string | null;
  /** The last season, while its results aren't final yet. */
  settling: Season | null;
}

/** A finished season with its best players. */
export interface HallSeason {
  season: Season;
  finishers: readonly HallFinisher[];
}

export interface HallFinisher {
  place: number;
  player: PlayerCard;
  honor: Honor | null;
  camp: number;
  summit: boolean;
  arrowCm: number;
  altitudeCm: number;
}

/** Alliances ranked by the total altitude of their best members. */
export interface AllianceBoard {
  season: Season | null;
  entries: readonly AllianceEntry[];
  /** The viewer's own alliance. */
  own: AllianceEntry | null;
}

export interface AllianceEntry {
  alliance: AllianceSummary;
  /** Null until one of its members has climbed. */
  rank: number | null;
  altitudeCm: number;
}

/** An alliance's altitude, and the members who contribute to it. */
export interface AllianceAscent {
  season: Season | null;
  /** How many members count. */
  top: number;
  altitudeCm: number;
  rank: number | null;
  /** The members who count, highest first. */
  members: readonly Pick<AscentEntry, "player" | "summit" | "camp" | "altitudeCm">[];
  /** The viewer's contribution, if they are a member. */
  own: {
    counted: boolean;
    /** For members who joined too recently: when they start to count, in epoch seconds. */
    countsFrom: number | null;
    altitudeCm: number;
  } | null;
}
