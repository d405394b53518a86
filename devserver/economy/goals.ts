import type { MissionPeriod, MissionReward } from "../../src/season/missionTypes";

/** A kind of daily or weekly mission. */
export interface Goal {
  period: MissionPeriod;
  kind:
    | "play_game"
    | "play_matches"
    | "win_game"
    | "win_matches"
    | "win_streak"
    | "comeback"
    | "reach_camp";
  target: number;
  reward: Partial<MissionReward>;
}

/** Two matches a day, won or lost, must earn enough for a first item of the shop within four days. */
export const GOALS: readonly Goal[] = [
  { period: "daily", kind: "play_matches", target: 2, reward: { gem: 10 } },
  { period: "daily", kind: "win_matches", target: 1, reward: { gem: 10 } },
  { period: "daily", kind: "play_game", target: 1, reward: { xp: 30 } },
  { period: "daily", kind: "comeback", target: 1, reward: { gem: 5, xp: 20 } },
  { period: "weekly", kind: "play_matches", target: 10, reward: { gem: 30 } },
  { period: "weekly", kind: "win_matches", target: 5, reward: { gem: 25, xp: 50 } },
  { period: "weekly", kind: "win_game", target: 2, reward: { gem: 20 } },
  {
    period: "weekly",
    kind: "win_streak",
    target: 3,
    reward: { xp: 40, loan: { item: "frame-falcon", hours: 48 } },
  },
  { period: "weekly", kind: "reach_camp", target: 1, reward: { gem: 20 } },
];
