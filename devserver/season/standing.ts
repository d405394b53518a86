import type { Ascent, Ladder, PlayerStanding } from "../../src/domain/standing";
import { type Honor, RANK_TIERS } from "../../src/domain/vocabulary";
import type { SeasonResult } from "../../src/season/seasonRecords";
import { nowSeconds } from "../clock";
import { seasonAt } from "./calendar";
import { campAt, MOUNTAIN, type Place } from "./mountain";
import { isSettled, NEWCOMER, PLACEMENT_MATCHES, type Skill, tierOf, tierSpan } from "./skill";

/** Everything that rated matches have changed for a player. Times are epoch seconds. */
export interface Standing {
  xp: number;
  /** Reliability from 0 to 100; drops when the player deserts matches. */
  conduct: number;
  games: Map<string, GameRecord>;
  /** Keyed by season. */
  climbs: Map<string, Climb>;
  /** Results of earlier seasons, newest first. */
  results: SeasonResult[];
}

export interface GameRecord {
  skill: Skill;
  matches: number;
  wins: number;
  lastPlayedAt: number;
  /** The latest season in which the game was played, and the number of matches in it. */
  season: { key: string; matches: number };
}

export interface Climb extends Place {
  peakCm: number;
  results: number;
  wins: number;
  /** When the climber reached this height. */
  since: number;
  /** Number of matches against each opponent. */
  meetings: Map<string, number>;
  /** The `breath` factor per game on the last day of play. It starts again each day. */
  breath: { day: number; left: Map<string, number> };
}

const PRO_TIER = RANK_TIERS.indexOf("gold");
const LEVEL_XP = 100;
/** Players who were away for longer keep their rank but leave the ranking. */
const RECENT_S = 14 * 86_400;

export function newStanding(): Standing {
  return { xp: 0, conduct: 100, games: new Map(), climbs: new Map(), results: [] };
}

export function gameRecordOf({ games }: Standing, gameId: string): GameRecord {
  const season = { key: "", matches: 0 };
  return games.get(gameId) ?? { skill: NEWCOMER, matches: 0, wins: 0, lastPlayedAt: 0, season };
}

export function climbOf({ climbs }: Standing, season: string): Climb {
  return (
    climbs.get(season) ?? {
      altitudeCm: 0,
      arrowCm: 0,
      peakCm: 0,
      results: 0,
      wins: 0,
      since: 0,
      meetings: new Map(),
      breath: { day: 0, left: new Map() },
    }
  );
}

/** The camp or summit shown beside a player's name. */
export function markOf(standing: Standing): { camp: number; summit: boolean } {
  return stageOf(climbOf(standing, seasonAt(nowSeconds()).key));
}

export function stageOf({ altitudeCm }: Place): { camp: number; summit: boolean } {
  return { camp: campAt(altitudeCm), summit: altitudeCm >= MOUNTAIN.summitCm };
}

/** The title earned in the last season, worn until the current one ends. */
export function honorOf({ results }: Standing): Honor | null {
  const { startsAt } = seasonAt(nowSeconds());
  return results.find(({ season }) => season.endsAt === startsAt)?.honor ?? null;
}

/** Each level needs more XP than the one before. */
export function levelOf({ xp }: Standing) {
  const level = Math.floor((1 + Math.sqrt(1 + (8 * xp) / LEVEL_XP)) / 2);
  const [from, to] = [xpAt(level), xpAt(level + 1)];
  return { level, levelProgress: (xp - from) / (to - from), nextLevelXp: to };
}

const xpAt = (level: number) => (LEVEL_XP * level * (level - 1)) / 2;

/** Whether the player has a settled, high rank in this game. */
export function isPro(standing: Standing, gameId: string): boolean {
  const { skill, matches } = gameRecordOf(standing, gameId);
  return isSettled(skill, matches) && RANK_TIERS.indexOf(tierOf(skill.points)) >= PRO_TIER;
}

/** Whether a player appears in the game's ranking. */
export function isOnBoard({ skill, matches, lastPlayedAt, season }: GameRecord): boolean {
  const now = nowSeconds();
  return (
    isSettled(skill, matches) &&
    season.key === seasonAt(now).key &&
    season.matches >= PLACEMENT_MATCHES &&
    lastPlayedAt > now - RECENT_S
  );
}

/** The player's places in the rankings. */
export interface Places {
  ascent: number | null;
  ladder(gameId: string): number | null;
}

/** The standing as sent to clients. */
export function standingAnswer(standing: Standing, places: Places): PlayerStanding {
  const ranks = [...standing.games].map(([gameId, record]) => {
    return [gameId, ladderAnswer(record, places.ladder(gameId))] as const;
  });
  const { level, levelProgress } = levelOf(standing);
  return {
    level,
    levelProgress,
    xp: standing.xp,
    ranks: Object.fromEntries(ranks),
    ascent: ascentAnswer(climbOf(standing, seasonAt(nowSeconds()).key), places.ascent),
    honors: standing.results.map(({ season, honor, camp, summit }) => {
      return { season, honor, camp, summit };
    }),
  };
}

function ladderAnswer(record: GameRecord, place: number | null): Ladder {
  const { skill, matches, lastPlayedAt, season } = record;
  const settled = isSettled(skill, matches);
  const points = Math.round(skill.points);
  return {
    tier: settled ? tierOf(points) : null,
    provisional: !settled,
    points,
    ...(settled ? tierSpan(points) : { tierFloor: null, next: null }),
    matches,
    requiredMatches: PLACEMENT_MATCHES,
    lastPlayedAt,
    season: {
      place,
      matches: season.key === seasonAt(nowSeconds()).key ? season.matches : 0,
      requiredMatches: PLACEMENT_MATCHES,
    },
  };
}

function ascentAnswer(climb: Climb, place: number | null): Ascent {
  const { altitudeCm, arrowCm, results } = climb;
  const stage = stageOf(climb);
  return {
    altitudeCm,
    floorCm: MOUNTAIN.campsCm[stage.camp - 1] ?? 0,
    nextCm: MOUNTAIN.campsCm[stage.camp] ?? MOUNTAIN.summitCm,
    ...stage,
    arrowCm,
    place,
    results,
  };
}
