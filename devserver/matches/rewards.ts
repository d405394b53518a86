import { RANK_TIERS } from "../../src/core/vocabulary";
import type {
  AscentReceipt,
  MatchRewards,
  RankResult,
  RewardMission,
} from "../../src/match/online/receipts/rewardRecords";
import type { MatchEndedPayload } from "../../src/runtime/contract";
import type { Account } from "../accounts";
import { serverClock } from "../clock";
import type { Platform } from "../family";
import { createMatches, type Match } from "./matches";

/** What rated matches have earned each of their players. */
export interface Rewards {
  /** Null while it is being worked out. */
  of(match: Match, account: Account): Earned | null;
  /** Whether the player has a settled gold rank or a higher one in this game. */
  isPro(account: Account, gameId: string): boolean;
}

export interface Earned {
  rewards: MatchRewards;
  rank: RankResult;
}

interface Standing {
  xp: number;
  games: Map<string, { points: number; matches: number }>;
  altitudeCm: number;
  arrowCm: number;
  played: number;
  won: number;
}

type Score = 0 | 0.5 | 1;

/** Long enough to see the receipt wait. */
const SETTLE_MS = 2500;

const XP = { 0: 10, 0.5: 15, 1: 25 } as const satisfies Record<Score, number>;
const LEVEL_XP = 100;
const POINTS = { 0: -12, 0.5: 0, 1: 16 } as const satisfies Record<Score, number>;
const FIRST_POINTS = 1000;
const NEWCOMER = { points: FIRST_POINTS, matches: 0 };
const TIER_POINTS = 50;
const PLACEMENT_MATCHES = 3;

const CAMPS_CM = [0, 100_000, 200_000, 300_000, 400_000, 500_000];
const SUMMIT_CM = 561_000;
const STEP_CM = 45_000;
const ARROW_STEP_CM = 4000;
const FALL = 0.1;

const MISSIONS = [
  { id: "play", titleKey: "economy.mission.play_matches", target: 3, counts: "played" },
  { id: "win", titleKey: "economy.mission.win_matches", target: 1, counts: "won" },
] as const;

export function createRewards(platform: Platform): Rewards {
  const standings = new Map<Account, Standing>();
  const earned = new WeakMap<Match, Map<Account, Earned>>();

  function standingOf(account: Account): Standing {
    const known = standings.get(account);
    if (known) return known;
    const fresh = { xp: 0, games: new Map(), altitudeCm: 0, arrowCm: 0, played: 0, won: 0 };
    standings.set(account, fresh);
    return fresh;
  }

  platform.part(createMatches).onEnded.add((match, end) => {
    if (!match.rated) return;
    serverClock.after(SETTLE_MS, () => {
      const all = new Map<Account, Earned>();
      for (const { account, id } of match.seats) {
        if (!account) continue;
        const hasLeft = match.referee.out.includes(id);
        all.set(account, settle(standingOf(account), match.gameId, scoreOf(end, id), hasLeft));
      }
      earned.set(match, all);
    });
  });

  return {
    of: (match, account) => earned.get(match)?.get(account) ?? null,
    isPro(account, gameId) {
      const { points, matches } = standings.get(account)?.games.get(gameId) ?? NEWCOMER;
      return matches >= PLACEMENT_MATCHES && tierHeight(points) >= RANK_TIERS.indexOf("gold");
    },
  };
}

export function scoreOf({ winnerId, rankings, tiers }: MatchEndedPayload, player: number): Score {
  const isShared = winnerId === null;
  const first = tiers?.[0] ?? (isShared ? rankings.length : 1);
  if (!rankings.slice(0, first).includes(player)) return 0;
  return isShared ? 0.5 : 1;
}

/** Writes a result into the player's standing and tells what it has changed. */
function settle(standing: Standing, gameId: string, score: Score, hasLeft: boolean): Earned {
  const rank = { ...rankIn(standing, gameId, score), ascent: climb(standing, score) };
  if (hasLeft) {
    return { rank, rewards: { state: "none", reason: "seat_not_payable", missions: [] } };
  }
  const before = { ...standing };
  standing.xp += XP[score];
  standing.played += 1;
  standing.won += score === 1 ? 1 : 0;
  const level = Math.floor(standing.xp / LEVEL_XP) + 1;
  const missions = MISSIONS.map(({ counts, ...mission }): RewardMission => {
    const [from, to] = [before, standing].map((each) => Math.min(each[counts], mission.target));
    const completed = from! < mission.target && to === mission.target;
    return { ...mission, gameId: null, period: "daily", before: from!, after: to!, completed };
  });
  return {
    rank,
    rewards: {
      state: "ready",
      xp: { base: XP[score], bonus: 0, bonusSource: null },
      level: {
        current: level,
        progress: (standing.xp % LEVEL_XP) / LEVEL_XP,
        xp: standing.xp,
        nextLevelXp: level * LEVEL_XP,
      },
      missions: missions.filter((mission) => mission.after > mission.before),
    },
  };
}

function rankIn({ games }: Standing, gameId: string, score: Score): Omit<RankResult, "ascent"> {
  const { points: before, matches: played } = games.get(gameId) ?? NEWCOMER;
  const total = Math.max(0, before + POINTS[score]);
  const matches = played + 1;
  games.set(gameId, { points: total, matches });
  const tier = RANK_TIERS[tierHeight(total)]!;
  return {
    delta: total - before,
    before,
    total,
    matches,
    requiredMatches: PLACEMENT_MATCHES,
    tier: matches < PLACEMENT_MATCHES ? null : tier,
    decision: "accepted",
  };
}

function tierHeight(points: number): number {
  const height = Math.floor((points - FIRST_POINTS) / TIER_POINTS) + 1;
  return Math.min(RANK_TIERS.length - 1, Math.max(0, height));
}

function climb(standing: Standing, score: Score): AscentReceipt {
  const { altitudeCm: beforeCm, arrowCm: arrowBeforeCm } = standing;
  const onSummit = beforeCm === SUMMIT_CM;
  const air = 1 - beforeCm / SUMMIT_CM / 2;
  const camp = campAt(beforeCm);
  const gainCm = Math.round(score * (onSummit ? ARROW_STEP_CM : STEP_CM * air));
  const above = onSummit ? arrowBeforeCm : beforeCm - CAMPS_CM[camp]!;
  const lossCm = Math.round((1 - score) * FALL * above);
  if (onSummit) standing.arrowCm += gainCm - lossCm;
  else standing.altitudeCm = Math.min(SUMMIT_CM, beforeCm + gainCm - lossCm);
  const { altitudeCm: afterCm, arrowCm: arrowAfterCm } = standing;
  const campAfter = campAt(afterCm);
  return {
    beforeCm,
    afterCm,
    deltaCm: afterCm - beforeCm,
    gainCm,
    lossCm,
    arrowBeforeCm,
    arrowAfterCm,
    onSummit,
    campAfter,
    reachedSummit: !onSummit && afterCm === SUMMIT_CM,
    reachedCamp: campAfter > camp,
    factors: { gate: 1, strength: 1, air, breath: 1, game: 1, pair: 1, relief: 1 },
  };
}

const campAt = (cm: number) => CAMPS_CM.findLastIndex((height) => cm >= height);
