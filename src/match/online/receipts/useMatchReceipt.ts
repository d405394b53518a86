/*
 * Gives a component the current receipt of a match, combined from two polls that run side by side,
 * one for the rewards and one for the rank. Each poll belongs to a key made of match, session,
 * connection and retry count. When the key changes, the effect stops the old poll and starts
 * another, and the old state is no longer shown. `retry` works only by raising the count, which
 * changes both keys.
 */
import { useEffect, useState } from "react";
import { reloadMe } from "@/account/currentUser";
import { systemClock } from "@/core/clock";
import { isBrowserOffline, useOffline } from "@/core/connection/connectivityContext";
import { listenTo } from "@/core/events";
import { useSessionToken } from "@/core/session/useSession";
import { createStore } from "@/core/store";
import { useStore } from "@/core/useStore";
import {
  NOT_ANSWERED,
  NOT_ASKED,
  type RewardFetch,
  type RewardPoll,
  type RewardPollState,
  startRewardPoll,
} from "./rewardPoll";
import {
  fetchMatchRank,
  fetchMatchRewards,
  type RewardEvent,
  sendRewardEvent,
} from "./rewardReads";
import type { MatchRewards, RankResult } from "./rewardRecords";

export interface MatchReceipt {
  matchId: string;
  rewards: MatchRewards | null;
  rank: RankResult | null;
  rewardsPending: boolean;
  rankPending: boolean;
  /** The server took too long. `retry` asks again. */
  exhausted: boolean;
  unavailable: boolean;
  failed: boolean;
  busy: boolean;
  offline: boolean;
  retry(): void;
  /** What the player currently sees, for the server's statistics. */
  view: RewardEvent | null;
}

export function useMatchReceipt(matchId: string): MatchReceipt {
  const offline = useOffline();
  const [tries, setTries] = useState(0);
  const rewards = useRewardPoll(matchId, fetchMatchRewards, tries);
  const unrated = rewards.result?.reason === "unrated";
  // The rank is requested at once, without waiting for the rewards. As soon as these say that the
  // match is unrated, the null id stops that poll and its state becomes `NOT_ASKED`.
  const rank = useRewardPoll(unrated ? null : matchId, fetchMatchRank, tries);
  const hasClimbed = Boolean(rank.result?.ascent);
  // Depends on the boolean and not on the result, so another result object with an ascent doesn't
  // reload the account again.
  useEffect(() => {
    // Updates the camp that is shown beside the player's name.
    if (hasClimbed) void reloadMe({ afterChange: true });
  }, [hasClimbed]);

  const failed = rewards.failed || rank.failed;
  return {
    matchId,
    rewards: rewards.result,
    rank: rank.result,
    rewardsPending: rewards.pending,
    rankPending: rank.pending,
    exhausted: rewards.exhausted || rank.exhausted,
    unavailable: rewards.unavailable || rank.unavailable,
    failed,
    busy: rewards.busy || rank.busy,
    offline,
    retry() {
      sendRewardEvent(matchId, "retry");
      setTries((count) => count + 1);
    },
    view: viewOf(rewards, failed),
  };
}

/**
 * A result counts even if the other poll has failed. Without one, a failure of either poll gives
 * null, so `view_pending` isn't reported beside an error.
 */
function viewOf({ result, pending }: RewardPollState<MatchRewards>, failed: boolean) {
  if (result) return result.state === "ready" ? "view_ready" : "view_none";
  return pending && !failed ? "view_pending" : null;
}

/**
 * Shared by the hooks whose own poll hasn't started yet, so that `useStore` has a store from the
 * first render on.
 */
const UNANSWERED = createStore(NOT_ANSWERED);

/** Restarts with another match, session or connection, and with each retry. */
function useRewardPoll<T>(
  matchId: string | null,
  fetchReward: (matchId: string) => Promise<RewardFetch<T>>,
  tries: number,
): RewardPollState<T> {
  const token = useSessionToken();
  const offline = useOffline();
  const pollKey = `${matchId} ${token} ${offline} ${tries}`;
  const [running, setRunning] = useState<{ pollKey: string; poll: RewardPoll<T> } | null>(null);

  useEffect(() => {
    if (matchId === null) return;
    const poll = startRewardPoll({
      read: () => fetchReward(matchId),
      // Called before each read. `offline` is the value from when the effect ran, whereas the
      // other two are looked up at that moment.
      mayRead: () => !offline && !isBrowserOffline() && !document.hidden,
      clock: systemClock,
    });
    setRunning({ pollKey, poll });
    const stops = [
      poll.stop,
      listenTo(window, "online", poll.wake),
      listenTo(document, "visibilitychange", () => (document.hidden ? poll.rest() : poll.wake())),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [matchId, fetchReward, offline, pollKey]);

  // Ignores the state of an earlier request.
  const current = running?.pollKey === pollKey ? running.poll.view : UNANSWERED;
  const state: RewardPollState<T> = useStore(current as RewardPoll<T>["view"]);
  // The check stands at the end because hooks must run in the same order on each render, even
  // without a match.
  return matchId === null ? NOT_ASKED : state;
}
