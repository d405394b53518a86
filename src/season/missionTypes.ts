import { isNumber } from "@/core/checks";
import {
  type Fields,
  fieldsOf,
  itemsOf,
  numberOf,
  recordsOf,
  textOf,
} from "@/core/requests/readFields";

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

export function readMissions(data: unknown): MissionsResponse {
  const { missions, streak, serverTime, pendingNextCursor } = fieldsOf(data);
  return {
    missions: recordsOf(missions).map(readMission),
    streak: streak ? readStreak(fieldsOf(streak)) : null,
    serverTime: textOf(serverTime, ""),
    pendingNextCursor: textOf(pendingNextCursor, null),
  };
}

export function readAward(data: unknown): MissionAward {
  const { gem, xp, loan } = fieldsOf(fieldsOf(data).awarded);
  const { id, item, until } = fieldsOf(loan);
  const lent = { id: readId(id) || null, item: textOf(item, ""), until: textOf(until, null) };
  return { gem: numberOf(gem, 0), xp: numberOf(xp, 0), loan: loan ? lent : null };
}

function readMission(mission: Fields): Mission {
  const { id, period, kind, target, progress, resetsAt, titleKey, gameId } = mission;
  const { gem, xp, loan } = fieldsOf(mission.reward);
  const { item, hours } = fieldsOf(loan);
  return {
    id: readId(id),
    period: period === "weekly" ? "weekly" : "daily",
    kind: textOf(kind, ""),
    target: numberOf(target, 0),
    progress: numberOf(progress, 0),
    complete: mission.complete === true,
    claimed: mission.claimed === true,
    deferred: mission.deferred === true,
    armed: mission.armed === true,
    resetsAt: textOf(resetsAt, null),
    titleKey: textOf(titleKey, ""),
    gameId: textOf(gameId, null),
    destination: { gameId: textOf(fieldsOf(mission.destination).gameId, null) },
    reward: {
      gem: numberOf(gem, 0),
      xp: numberOf(xp, 0),
      loan: loan ? { item: textOf(item, ""), hours: numberOf(hours, 0) } : null,
    },
  };
}

function readStreak({
  week,
  claimedToday,
  claimable,
  gem,
  blockedBy,
  resetsAt,
}: Fields): DailyRewardState {
  const { rewards, claimed } = fieldsOf(week);
  return {
    week: week ? { rewards: itemsOf(isNumber, rewards), claimed: numberOf(claimed, 0) } : null,
    claimedToday: claimedToday === true,
    claimable: claimable === true,
    gem: numberOf(gem, 0),
    blockedBy: blockedBy === "ranked_finish" ? blockedBy : null,
    resetsAt: textOf(resetsAt, null),
  };
}

const readId = (id: unknown) => (typeof id === "number" ? String(id) : textOf(id, ""));
