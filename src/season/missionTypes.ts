import { readId } from "@/account/economy/economyFigures";
import { isFlag, isNumber, isText, oneOf } from "@/core/checks";
import { itemsOf, lenientReader, or, recordReader } from "@/core/reading";

/** Missions and the daily reward, as the server sends them. Times are ISO strings. */
export interface MissionsResponse {
  missions: readonly Mission[];
  streak: DailyRewardState | null;
  serverTime: string;
  /** Cursor for the next page of unclaimed rewards from earlier periods. */
  pendingNextCursor: string | null;
}

export interface Mission {
  id: string;
  period: MissionPeriod;
  /** Newer servers may send kinds that this client doesn't know. */
  kind: string;
  target: number;
  /** Can exceed `target`. */
  progress: number;
  complete: boolean;
  claimed: boolean;
  /**
   * True if the mission was completed in an earlier period, and its reward hasn't been claimed yet.
   */
  deferred: boolean;
  /**
   * For comeback missions: true once the player has lost a match today, so that the next win
   * counts.
   */
  armed: boolean;
  resetsAt: string | null;
  titleKey: string;
  /** The game that is mentioned in the title. */
  gameId: string | null;
  /** The game that must be played. Null means any ranked game. */
  destination: { gameId: string | null };
  reward: MissionReward;
}

export type MissionPeriod = "daily" | "weekly";

export interface MissionReward {
  gem: number;
  xp: number;
  /** An item that the player may wear for some hours. */
  loan: { item: string; hours: number } | null;
}

export interface DailyRewardState {
  /** The gems of each step, and the number of claimed steps. */
  week: { rewards: readonly number[]; claimed: number } | null;
  claimedToday: boolean;
  claimable: boolean;
  /** Gems of today's step. 0 if the weekly limit has been reached. */
  gem: number;
  /** What the player must do before claiming today's step. */
  blockedBy: "ranked_finish" | null;
  resetsAt: string | null;
}

/** The reward of a claimed mission. */
export interface MissionAward {
  gem: number;
  xp: number;
  /** The lent item: its inventory id, its name in the shop, and the end of the loan. */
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
