import type { AllianceSummary } from "@/domain/alliances";
import type { PlayerCard } from "@/domain/people";
import type { Mountain, PlayerStanding, Season, SeasonHonor } from "@/domain/standing";
import type { Honor, RankTier } from "@/domain/vocabulary";

/* What the server tells of a season. Lengths are whole centimetres, times epoch seconds. */

export interface CurrentSeason {
  /** Null between seasons. */
  season: Season | null;
  /** Of whoever asks; null for a guest. */
  standing: PlayerStanding | null;
  mountain: Mountain | null;
  guide: ClimbGuide | null;
  /** How much of a step today's next result in a game is worth, 0 to 1. */
  breaths: Readonly<Record<string, number>>;
}

/** The rules by which results move a player on the mountain; shares are 0 to 1. */
export interface ClimbGuide {
  /** The opponent's rank at which a step has its plain length. */
  strengthPivot: number;
  /** From the foot on, one for each camp that was reached. */
  bands: readonly ClimbBand[];
  breath: { floor: number; winCost: number; drawCost: number };
  /** The first meetings with somebody count in full; each later one by the next factor. */
  pair: { fullMeetings: number; factors: readonly number[] };
  arrowLossRate: number;
  lastArcherPlace: number;
  minHonorClimbers: number;
  /** How many members count for their alliance, and after how long. */
  alliance: { top: number; tenureHours: number };
}

export interface ClimbBand {
  floorCm: number;
  winCm: number;
  /** What a loss takes of the height above the last camp. */
  lossRate: number;
}

/** A climber on the season's board. */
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
  /** The highest first. */
  entries: readonly AscentEntry[];
  /** Those around whoever asks. */
  neighbours: readonly AscentEntry[];
  friends: readonly AscentEntry[];
  own: AscentEntry | null;
  /** There are more than were sent. */
  hasMore: boolean;
}

export interface LadderEntry {
  player: PlayerCard;
  rank: number;
  /** Null for one that only a newer server knows. */
  tier: RankTier | null;
  points: number;
}

/** The best players of a game who are active this season. */
export interface LadderBoard {
  season: Season | null;
  gameId: string;
  entries: readonly LadderEntry[];
  own: Omit<LadderEntry, "tier"> | null;
  hasMore: boolean;
}

/** How a season ended for whoever asks. */
export interface SeasonResult extends SeasonHonor {
  altitudeCm: number;
  arrowCm: number;
  /** The greatest height of the season. */
  peakCm: number;
  place: number;
  results: number;
  wins: number;
}

export interface SeasonResults {
  /** Newest first. */
  entries: SeasonResult[];
  nextCursor: string | null;
  /** The season whose results are still being worked out. */
  settling: Season | null;
}

/** A season that has ended, with its highest climbers. */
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

/** Alliances by how high their best members stand together. */
export interface AllianceBoard {
  season: Season | null;
  entries: readonly AllianceEntry[];
  /** That of whoever asks. */
  own: AllianceEntry | null;
}

export interface AllianceEntry {
  alliance: AllianceSummary;
  /** Null before any of its members has climbed. */
  rank: number | null;
  altitudeCm: number;
}

/** How high one alliance stands, and by whom. */
export interface AllianceAscent {
  season: Season | null;
  /** So many members count. */
  top: number;
  altitudeCm: number;
  rank: number | null;
  /** Those who count, the highest first. */
  members: readonly Pick<AscentEntry, "player" | "summit" | "camp" | "altitudeCm">[];
  /** Of a member who asks. */
  own: {
    counted: boolean;
    /** For whoever has come too lately to count. */
    countsFrom: number | null;
    altitudeCm: number;
  } | null;
}
