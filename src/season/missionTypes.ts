/** What the server tells about missions and the daily reward. Times are ISO texts. */
export interface MissionsResponse {
  missions: Mission[];
  streak: DailyRewardState;
  serverTime: string;
  /** Where the next page of unclaimed rewards of earlier days begins. */
  pendingNextCursor: string | null;
}

export interface Mission {
  id: string | number;
  period: "daily" | "weekly";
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
  armed?: boolean;
  resetsAt: string | null;
  titleKey: string;
  /** The game that the title names. */
  gameId: string | null;
  /** Where it must be played; null for any ranked game. */
  destination: { gameId: string | null };
  reward: MissionReward;
}

export interface MissionReward {
  gem: number;
  xp: number;
  /** A look that is lent for some hours. */
  loan: { item: string; hours: number } | null;
}

export interface DailyRewardState {
  /** Gems of each step, and how many steps are taken. */
  week: { rewards: number[]; claimed: number } | null;
  claimedToday: boolean;
  claimable: boolean;
  /** Gems of today's step; 0 when this week's allowance is spent. */
  gem: number;
  blockedBy?: "ranked_finish" | null;
  resetsAt: string | null;
}
