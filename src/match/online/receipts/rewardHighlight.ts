import type { MatchRewards, RankResult } from "./rewardRecords";

/** The one thing about a match's rewards that is worth a line. */
export type RewardHighlight =
  | { kind: "rankDecision"; decision: RankResult["decision"] }
  | { kind: "gateClosed" }
  | { kind: "summit" }
  | { kind: "camp"; camp: number }
  | { kind: "mission"; count: number };

export function chooseRewardHighlight(
  rank: RankResult | null,
  rewards: MatchRewards | null,
): RewardHighlight | null {
  if (rank && rank.decision !== "accepted") {
    return { kind: "rankDecision", decision: rank.decision };
  }
  const ascent = rank?.ascent;
  if (ascent?.factors.gate === 0) return { kind: "gateClosed" };
  if (ascent?.reachedSummit) return { kind: "summit" };
  if (ascent?.reachedCamp) return { kind: "camp", camp: ascent.campAfter };
  const count = rewards?.missions.filter(({ completed }) => completed).length ?? 0;
  return count > 0 ? { kind: "mission", count } : null;
}
