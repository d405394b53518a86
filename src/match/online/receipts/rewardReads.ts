/*
 * Fetches a match's rewards and rank result, translates each response into one of the kinds that
 * the reward poll understands, and reports receipt events to the server. The readers fill in
 * defaults for missing or invalid details, so a partial response can still be shown. The two
 * fetches learn differently that the server is still calculating: rewards say so in the body, the
 * rank by its status code. What can't be used ends in `refused`.
 */
import { isFlag, isNumber, isText, oneOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import {
  itemsOf,
  lenientReader,
  or,
  type Reader,
  recordReader,
  strictReader,
} from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { apiRequest } from "@/core/requests/request";
import { sendReport } from "@/core/requests/sendReport";
import { RANK_TIERS } from "@/domain/vocabulary";
import { announceRankingUpdated } from "@/season/rankingUpdated";
import type { RewardFetch } from "./rewardPoll";
import type { AscentReceipt, MatchRewards, RankResult, RewardMission } from "./rewardRecords";

/** What the player has seen or done with a receipt, for the server's statistics. */
export type RewardEvent = "view_ready" | "view_none" | "view_pending" | "retry" | "open_missions";

/**
 * Only `state` is required. If it's neither of these two values, the result is null, which
 * `fetchMatchRewards` reports as failed.
 */
const readRewards: Reader<MatchRewards | null> = strictReader(
  { state: oneOf("ready", "none") },
  {
    reason: or(isText, undefined),
    xp: recordReader({
      base: or(isNumber, 0),
      bonus: or(isNumber, 0),
      bonusSource: or(isText, null),
    }),
    level: recordReader({
      current: or(isNumber, 0),
      progress: or(isNumber, 0),
      xp: or(isNumber, 0),
      nextLevelXp: or(isNumber, null),
    }),
    missions: itemsOf(
      recordReader<RewardMission>({
        // Ids may arrive as numbers: 5 becomes "5".
        id: (id) => `${id}`,
        titleKey: or(isText, ""),
        gameId: or(isText, null),
        period: or(oneOf("daily", "weekly"), "daily"),
        before: or(isNumber, 0),
        after: or(isNumber, 0),
        target: or(isNumber, 0),
        completed: or(isFlag, false),
      }),
    ),
  },
);

export async function fetchMatchRewards(matchId: string): Promise<RewardFetch<MatchRewards>> {
  const { ok, status, data } = await apiRequest(pathOf(matchId, "rewards"));
  if (!ok || !isRecord(data)) return refused(status);
  // Has to come before `readRewards`, which doesn't accept this state: the answer would count as
  // failed and polling would end.
  if (data.state === "pending") return { kind: "pending", value: null };
  const value = readRewards(data);
  return value ? { kind: value.state, value } : FAILED;
}

const length = or(isNumber, 0);
/**
 * A missing factor is neutral. With 0 as the default, a missing `gate` would be shown as a closed
 * gate.
 */
const factor = or(isNumber, 1);

const readRank = recordReader<RankResult>({
  delta: or(isNumber, 0),
  before: or(isNumber, 0),
  total: or(isNumber, 0),
  // Unknown tiers are read as null, because they have neither a name nor a picture here.
  tier: or(oneOf(...RANK_TIERS), null),
  decision: or(isText, ""),
  matches: or(isNumber, 0),
  requiredMatches: or(isNumber, 0),
  ascent: recordReader<AscentReceipt>({
    beforeCm: length,
    afterCm: length,
    deltaCm: length,
    gainCm: length,
    lossCm: length,
    arrowBeforeCm: length,
    arrowAfterCm: length,
    onSummit: or(isFlag, false),
    reachedSummit: or(isFlag, false),
    reachedCamp: or(isFlag, false),
    campAfter: or(isNumber, 0),
    factors: lenientReader({
      gate: factor,
      strength: factor,
      air: factor,
      breath: factor,
      game: factor,
      pair: factor,
      relief: factor,
    }),
  }),
});

export async function fetchMatchRank(matchId: string): Promise<RewardFetch<RankResult>> {
  const { ok, status, data } = await apiRequest(pathOf(matchId, "rank"));
  if (ok && status === 202) return { kind: "pending", value: null };
  if (ok && status === 204) return { kind: "none", value: null };
  // Another successful status, such as 201, isn't read and ends as failed.
  const value = status === 200 ? readRank(data) : null;
  if (!value) return refused(status);
  // Runs only once a readable result is there, not for each pending answer.
  announceRankingUpdated();
  return { kind: "ready", value };
}

/** Returns whether the event was sent. */
export function sendRewardEvent(matchId: string, action: RewardEvent): boolean {
  return sendReport(pathOf(matchId, "reward-events"), { action });
}

const FAILED = { kind: "failed", value: null } as const;
const NOT_THEIRS = [401, 403, 404];

/**
 * Separates refusals that asking again won't change from those that may pass: 404 gives
 * `unavailable`, which ends the poll for good, while 500 gives `failed`, which a later `wake` can
 * still retry.
 */
function refused(status: number): RewardFetch<never> {
  return NOT_THEIRS.includes(status) ? { kind: "unavailable", value: null } : FAILED;
}

const pathOf = (matchId: string, what: string) => `/matches/${pathSegment(matchId)}/${what}`;
