/*
 * Turns the end of a rated match into ranks and rewards, and keeps them for later lookup. The
 * seats are recorded as soon as the match ends; after a delay that record is settled into ranks,
 * and then each seat with an account is paid or given the fixed unpaid answer. Ranks must come
 * before pay, because the missions need the ascent that the rank contains.
 */
import type { MatchRewards, RankResult } from "../../src/match/online/receipts/rewardRecords";
import type { MatchEndedPayload } from "../../src/runtime/contract";
import type { Account } from "../accounts";
import { nowSeconds, serverClock } from "../clock";
import { advanceMissions } from "../economy/missions";
import { createNotifications } from "../notifications/notifications";
import type { Platform } from "../routeGroup";
import { dayAt } from "../season/calendar";
import { notifyPassed } from "../season/climbNews";
import { type PlayedMatch, type PlayedSeat, settleMatch } from "../season/settle";
import { levelOf } from "../season/standing";
import { NO_EFFORT, tookPart } from "./effort";
import { placeOf, teamOf } from "./matchAnswers";
import { createMatches, type Match } from "./matches";
import { createQueueBots } from "./queueBots";

/** What each player has earned in a rated match. */
export interface Rewards {
  /** Null until the result has been processed. */
  of(match: Match, account: Account): Earned | null;
}

export interface Earned {
  rewards: MatchRewards;
  rank: RankResult;
}

export type Score = 0 | 0.5 | 1;

/** A delay, so that clients show their waiting state. */
const SETTLE_MS = 2500;

export const XP = { 0: 10, 0.5: 15, 1: 25 } as const satisfies Record<Score, number>;

export function createRewards(platform: Platform): Rewards {
  const bots = platform.part(createQueueBots);
  const { notify } = platform.part(createNotifications);
  // Keyed weakly by match, so the results can go when the match itself is no longer held.
  const earned = new WeakMap<Match, Map<Account, Earned>>();

  platform.part(createMatches).onEnded.add((match, end) => {
    if (!match.rated) return;
    // Recorded before the delay, so that endedAt is the time of the end and not that of the
    // settling.
    const played = playedMatch(match, end);
    serverClock.after(SETTLE_MS, () => {
      const ids = played.seats.map(({ publicId }) => publicId);
      const ranks = notifyPassed(platform, ids, () => settleMatch(played));
      const all = new Map<Account, Earned>();
      for (const [index, { account, id }] of match.seats.entries()) {
        // Skipping here, instead of filtering the seats first, keeps the index in step with
        // played.seats and ranks.
        if (!account) continue;
        const isPaid = played.seats[index]!.tookPart && !match.referee.out.includes(id);
        const rank = ranks[index]!;
        const score = scoreOf(end, id);
        const rewards = isPaid ? payFor(played, account, score, rank.ascent) : NOT_PAYABLE;
        all.set(account, { rank, rewards });
        if (rank.ascent?.reachedSummit) notify(account, "ascent.summit");
      }
      earned.set(match, all);
    });
  });

  function playedMatch(match: Match, end: MatchEndedPayload): PlayedMatch {
    const { gameId, startedAt, efforts } = match;
    const seats = match.seats.map((seat, index): PlayedSeat => {
      const { quit, absent } = efforts.get(seat.id) ?? NO_EFFORT;
      const hasPlayed = tookPart(efforts, gameId, seat.id);
      // Quitting alone is not desertion: a seat that took part and was not absent may quit without
      // it.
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

  // Stays null for unrated matches, and for accounts that had no seat.
  return { of: (match, account) => earned.get(match)?.get(account) ?? null };
}

/** Adds a match's rewards, apart from the rank, to the player's account and returns them. */
export function payFor(
  { gameId, endedAt }: Pick<PlayedMatch, "gameId" | "endedAt">,
  { standing, belongings }: Account,
  score: Score,
  ascent: RankResult["ascent"],
): MatchRewards {
  const { boost, trail } = belongings;
  const isBoosted = boost !== null && boost.expiresAt > endedAt;
  const base = XP[score];
  // Only the part on top of the base: a win with multiplier 2 gives base 25 and bonus 25, so 50 XP
  // are added.
  const bonus = isBoosted ? base * (boost.multiplier - 1) : 0;
  standing.xp += base + bonus;
  trail.finishedOn = dayAt(endedAt);
  const missions = advanceMissions(belongings, {
    gameId,
    endedAt,
    isWon: score === 1,
    isLost: score === 0,
    isHigher: ascent !== null && (ascent.reachedCamp || ascent.reachedSummit),
  });
  // Read after the XP is added, so that the answer shows the level reached through this match.
  const { level, levelProgress, nextLevelXp } = levelOf(standing);
  return {
    state: "ready",
    xp: { base, bonus, bonusSource: isBoosted ? "booster" : null },
    level: { current: level, progress: levelProgress, xp: standing.xp, nextLevelXp },
    missions,
  };
}

/**
 * One object shared by all unpaid seats, so it must not be changed.
 */
const NOT_PAYABLE: MatchRewards = { state: "none", reason: "seat_not_payable", missions: [] };

export function scoreOf({ winnerId, rankings, tiers }: MatchEndedPayload, player: number): Score {
  const isShared = winnerId === null;
  // The number of players at the front of the rankings who share first place. With rankings [3, 7,
  // 5], tiers [2, 1] and no winner, 3 and 7 score 0.5 and 5 scores 0. Without tiers, a match with
  // no winner is shared by everyone ranked.
  const first = tiers?.[0] ?? (isShared ? rankings.length : 1);
  if (!rankings.slice(0, first).includes(player)) return 0;
  return isShared ? 0.5 : 1;
}
