import { readId } from "@/account/economy/economyFigures";
import { isFlag, isNumber, isText, oneOf } from "@/core/checks";
import { itemsOf, lenientReader, or, recordReader } from "@/core/reading";

/** What the server tells about missions and the daily reward. Times are ISO texts. */
export interface MissionsResponse {
  missions: readonly Mission[];
  streak: DailyRewardState | null;
  serverTime: string;
  /** Where the next page of unclaimed rewards of earlier days begins. */
  pendingNextCursor: string | null;
}

export interface Mission {
  id: string;
  period: MissionPeriod;
  /** Newer servers may send kinds that this version does not know. */
  kind: string;
  target: number;
  /** May go past the target. */
  progress: number;
  complete: boolean;
  claimed: boolean;
  /** Completed in an earlier period, with the reward still to be claimed. */
  deferred: boolean;
  /** Today's loss is recorded, so that a win now counts as a comeback. */
  armed: boolean;
  resetsAt: string | null;
  titleKey: string;
  /** The game that the title names. */
  gameId: string | null;
  /** Where it must be played; null for any ranked game. */
  destination: { gameId: string | null };
  reward: MissionReward;
}

export type MissionPeriod = "daily" | "weekly";

export interface MissionReward {
  gem: number;
  xp: number;
  /** A look that is lent for some hours. */
  loan: { item: string; hours: number } | null;
}

export interface DailyRewardState {
  /** Gems of each step, and how many steps are taken. */
  week: { rewards: readonly number[]; claimed: number } | null;
  claimedToday: boolean;
  claimable: boolean;
  /** Gems of today's step; 0 when this week's allowance is spent. */
  gem: number;
  /** What today's step waits for. */
  blockedBy: "ranked_finish" | null;
  resetsAt: string | null;
}

/** What a claimed mission has brought. */
export interface MissionAward {
  gem: number;
  xp: number;
  /** The lent look: what the shop calls it, which it is, and the loan's end. */
  loan: { id: string | null; item: string; until: string | null } | null;
}

const readMission = recordReader<Mission>({
  id: readId,
  period: or(oneOf("daily", "weekly"), "daily"),
  kind: or(isText, ""),
  target: or(isNumber, 0),
  progress: or(isNumber, 0),
  complete: or(isFlag, false),
  claimed: or(isFlag, false),
  deferred: or(isFlag, false),
  armed: or(isFlag, false),
  resetsAt: or(isText, null),
  titleKey: or(isText, ""),
  gameId: or(isText, null),
  destination: lenientReader({ gameId: or(isText, null) }),
  reward: lenientReader({
    gem: or(isNumber, 0),
    xp: or(isNumber, 0),
    loan: recordReader({ item: or(isText, ""), hours: or(isNumber, 0) }),
  }),
});

const readStreak = recordReader<DailyRewardState>({
  week: recordReader({ rewards: itemsOf(or(isNumber, null)), claimed: or(isNumber, 0) }),
  claimedToday: or(isFlag, false),
  claimable: or(isFlag, false),
  gem: or(isNumber, 0),
  blockedBy: or(oneOf("ranked_finish"), null),
  resetsAt: or(isText, null),
});

export const readMissions = lenientReader<MissionsResponse>({
  missions: itemsOf(readMission),
  streak: readStreak,
  serverTime: or(isText, ""),
  pendingNextCursor: or(isText, null),
});

export const readAward = lenientReader<MissionAward>({
  gem: or(isNumber, 0),
  xp: or(isNumber, 0),
  loan: recordReader({
    id: (id) => readId(id) || null,
    item: or(isText, ""),
    until: or(isText, null),
  }),
});
