import { isRecord } from "@/core/isRecord";
import { pathSegment } from "@/core/requests/pathSegment";
import { apiRequest } from "@/core/requests/request";
import { tellServer } from "@/core/requests/tellServer";
import { RANK_TIERS } from "@/domain/vocabulary";
import { announceRankingUpdated } from "@/season/rankingUpdated";
import type { RewardFetch } from "./rewardPoll";
import type { MatchRewards, RankResult } from "./rewardRecords";

/** What the player saw of a receipt, or did with it. */
export type RewardEvent = "view_ready" | "view_none" | "view_pending" | "retry" | "open_missions";

export async function fetchMatchRewards(matchId: string): Promise<RewardFetch<MatchRewards>> {
  const { ok, status, data } = await apiRequest(pathOf(matchId, "rewards"));
  if (!ok || !isRecord(data)) return refused(status);
  const { state, missions } = data;
  if (state === "pending") return { kind: "pending", value: null };
  if (state !== "ready" && state !== "none") return FAILED;
  const lines = Array.isArray(missions) ? missions : [];
  return { kind: state, value: { ...data, state, missions: lines } };
}

export async function fetchMatchRank(matchId: string): Promise<RewardFetch<RankResult>> {
  const { ok, status, data } = await apiRequest(pathOf(matchId, "rank"));
  if (ok && status === 202) return { kind: "pending", value: null };
  if (ok && status === 204) return { kind: "none", value: null };
  if (status !== 200 || !isRecord(data)) return refused(status);
  announceRankingUpdated();
  // A tier that is not known here has neither a name nor a picture.
  const tier = RANK_TIERS.find((known) => known === data.tier) ?? null;
  return { kind: "ready", value: { ...(data as unknown as RankResult), tier } };
}

/** Answers whether it was sent. */
export function sendRewardEvent(matchId: string, action: RewardEvent): boolean {
  return tellServer(pathOf(matchId, "reward-events"), { action });
}

const FAILED = { kind: "failed", value: null } as const;
const NOT_THEIRS = [401, 403, 404];

function refused(status: number): RewardFetch<never> {
  return NOT_THEIRS.includes(status) ? { kind: "unavailable", value: null } : FAILED;
}

const pathOf = (matchId: string, what: string) => `/matches/${pathSegment(matchId)}/${what}`;
