/*
 * Picks the one fact to show from a match's rank result, its rewards and the player's surroundings
 * on the mountain. The checks run in order of priority and the first that applies returns, so
 * moving one changes what the player is told. Null means that none of them applied.
 */
import type { AscentEntry } from "@/season/seasonRecords";
import type { AscentContext } from "./ascentContext";
import type { MatchRewards, RankResult } from "./rewardRecords";

/** The most important fact about a match's rewards. */
export type RewardHighlight =
  | { kind: "rankDecision"; decision: RankResult["decision"] }
  | { kind: "gateClosed" }
  | { kind: "next"; entry: AscentEntry; aheadCm: number }
  | { kind: "summit" }
  | { kind: "camp"; camp: number }
  | { kind: "mission"; count: number }
  | { kind: "overtook"; entry: AscentEntry }
  | { kind: "station"; station: number };

export function chooseRewardHighlight(
  rank: RankResult | null,
  rewards: MatchRewards | null,
  { ahead, passed, station }: AscentContext,
): RewardHighlight | null {
  if (rank && rank.decision !== "accepted") {
    return { kind: "rankDecision", decision: rank.decision };
  }
  const ascent = rank?.ascent;
  const next = ahead && ({ kind: "next", ...ahead } as const);
  // Either value below zero counts as a loss: delta 4 with deltaCm -120 does too.
  const hasLost = rank !== null && (rank.delta < 0 || (ascent?.deltaCm ?? 0) < 0);
  if (ascent?.factors.gate === 0) return { kind: "gateClosed" };
  // With nobody ahead, a loss falls through to the checks below.
  if (hasLost && next) return next;
  if (ascent?.reachedSummit) return { kind: "summit" };
  if (ascent?.reachedCamp) return { kind: "camp", camp: ascent.campAfter };
  const count = rewards?.missions.filter(({ completed }) => completed).length ?? 0;
  if (count > 0) return { kind: "mission", count };
  if (passed) return { kind: "overtook", entry: passed };
  return station ? { kind: "station", station } : next;
}
