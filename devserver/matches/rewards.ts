import type {
  MatchRewards,
  RankResult,
  RewardMission,
} from "../../src/match/online/receipts/rewardRecords";
import type { MatchEndedPayload } from "../../src/runtime/contract";
import type { Account } from "../accounts";
import { nowSeconds, serverClock } from "../clock";
import type { Platform } from "../family";
import { type PlayedMatch, type PlayedSeat, settleMatch } from "../season/settle";
import { levelOf } from "../season/standing";
import { NO_EFFORT, tookPart } from "./effort";
import { placeOf, teamOf } from "./matchAnswers";
import { createMatches, type Match } from "./matches";
import { createQueueBots } from "./queueBots";

/** What rated matches have earned each of their players. */
export interface Rewards {
  /** Null while it is being worked out. */
  of(match: Match, account: Account): Earned | null;
}

export interface Earned {
  rewards: MatchRewards;
  rank: RankResult;
}

type Score = 0 | 0.5 | 1;

/** Long enough to see the receipt wait. */
const SETTLE_MS = 2500;

export const XP = { 0: 10, 0.5: 15, 1: 25 } as const satisfies Record<Score, number>;

const MISSIONS = [
  { id: "play", titleKey: "economy.mission.play_matches", target: 3, counts: "played" },
  { id: "win", titleKey: "economy.mission.win_matches", target: 1, counts: "won" },
] as const;

interface Progress {
  played: number;
  won: number;
}

export function createRewards(platform: Platform): Rewards {
  const bots = platform.part(createQueueBots);
  const progress = new Map<Account, Progress>();
  const earned = new WeakMap<Match, Map<Account, Earned>>();

  platform.part(createMatches).onEnded.add((match, end) => {
    if (!match.rated) return;
    const played = playedMatch(match, end);
    serverClock.after(SETTLE_MS, () => {
      const ranks = settleMatch(played);
      const all = new Map<Account, Earned>();
      for (const [index, { account, id }] of match.seats.entries()) {
        if (!account) continue;
        const isPaid = played.seats[index]!.tookPart && !match.referee.out.includes(id);
        const rewards = isPaid ? reward(account, scoreOf(end, id)) : NOT_PAYABLE;
        all.set(account, { rank: ranks[index]!, rewards });
      }
      earned.set(match, all);
    });
  });

  function playedMatch(match: Match, end: MatchEndedPayload): PlayedMatch {
    const { gameId, startedAt, efforts } = match;
    const seats = match.seats.map((seat, index): PlayedSeat => {
      const { quit, absent } = efforts.get(seat.id) ?? NO_EFFORT;
      const hasPlayed = tookPart(efforts, gameId, seat.id);
      return {
        publicId: seat.card.publicId,
        standing: bots.standingOf(seat),
        place: placeOf(end, seat.id),
        team: teamOf(match, index),
        tookPart: hasPlayed,
        deserted: quit && (absent || !hasPlayed),
      };
    });
    return { gameId, startedAt, endedAt: nowSeconds(), seats };
  }

  function reward(account: Account, score: Score): MatchRewards {
    const { standing } = account;
    const before = progress.get(account) ?? { played: 0, won: 0 };
    const after = { played: before.played + 1, won: before.won + (score === 1 ? 1 : 0) };
    progress.set(account, after);
    standing.xp += XP[score];
    const { level, levelProgress, nextLevelXp } = levelOf(standing);
    return {
      state: "ready",
      xp: { base: XP[score], bonus: 0, bonusSource: null },
      level: {
        current: level,
        progress: levelProgress,
        xp: standing.xp,
        nextLevelXp,
      },
      missions: missionsMoved(before, after),
    };
  }

  return { of: (match, account) => earned.get(match)?.get(account) ?? null };
}

const NOT_PAYABLE: MatchRewards = { state: "none", reason: "seat_not_payable", missions: [] };

export function scoreOf({ winnerId, rankings, tiers }: MatchEndedPayload, player: number): Score {
  const isShared = winnerId === null;
  const first = tiers?.[0] ?? (isShared ? rankings.length : 1);
  if (!rankings.slice(0, first).includes(player)) return 0;
  return isShared ? 0.5 : 1;
}

function missionsMoved(before: Progress, after: Progress): RewardMission[] {
  return MISSIONS.map(({ counts, ...mission }): RewardMission => {
    const [from, to] = [before, after].map((each) => Math.min(each[counts], mission.target));
    const completed = from! < mission.target && to === mission.target;
    return { ...mission, gameId: null, period: "daily", before: from!, after: to!, completed };
  }).filter((mission) => mission.after > mission.before);
}
