/*
 * Reads what is left of the spectators' part once a match is over: how a prediction turned out,
 * and the cheers. Both hooks give a path and a function that interprets the answer to one shared
 * hook, which sends the request when enabled and stores the result under its match id. A failed
 * request is stored as null too, so it isn't repeated for that match.
 */
import { useEffect, useState } from "react";
import { pathSegment } from "@/core/requests/pathSegment";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import {
  type CheerSummary,
  type PredictionOutcome,
  parseCheerSummary,
  parsePrediction,
} from "./records";

/** The result of this spectator's prediction; null if they made none. */
export function usePredictionOutcome(matchId: string, enabled: boolean): PredictionOutcome | null {
  // `outcomeIn` is defined outside the hook so that it stays the same between renders. An inline
  // function would restart the effect each time.
  return useReadOnce(matchId, enabled, "prediction", outcomeIn);
}

/** The cheers for this match's players; null if nobody watched. */
export function useCheerSummary(matchId: string, enabled: boolean): CheerSummary | null {
  return useReadOnce(matchId, enabled, "cheers", cheersIn);
}

function outcomeIn({ ok, data }: ApiResult): PredictionOutcome | null {
  const prediction = ok ? parsePrediction(data) : null;
  return prediction && prediction.choice !== null ? prediction.outcome : null;
}

function cheersIn({ status, data }: ApiResult): CheerSummary | null {
  const summary = status === 200 ? parseCheerSummary(data) : null;
  // Zero cheers still make a summary if a peak is known, because then somebody did watch.
  return summary && (summary.total > 0 || summary.peak !== null) ? summary : null;
}

/** Reads the data once per match, and never returns that of another match. */
function useReadOnce<T>(
  matchId: string,
  enabled: boolean,
  what: "prediction" | "cheers",
  take: (answer: ApiResult) => T | null,
): T | null {
  const [held, setHeld] = useState<{ matchId: string; value: T | null } | null>(null);
  // A value held for another match counts as unread, which both hides it and triggers the new
  // request.
  const isRead = held?.matchId === matchId;
  useEffect(() => {
    if (!enabled || isRead) return;
    // Drops an answer that arrives after unmounting or after a change of match, which could
    // otherwise overwrite newer data.
    let wanted = true;
    void apiRequest(`/matches/${pathSegment(matchId)}/${what}`).then((answer) => {
      if (wanted) setHeld({ matchId, value: take(answer) });
    });
    return () => {
      wanted = false;
    };
  }, [matchId, enabled, isRead, what, take]);
  return isRead ? held.value : null;
}
