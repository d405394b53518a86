import { isNumber } from "@/core/checks";
import { itemsOf, or } from "@/core/reading";
import type { Translation } from "@/i18n/translation";
import type { GameEvent, MatchEndedPayload, TableOutcome } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import type { MatchSnapshot } from "./records";

/** Creates the event for the end of a match. Missing details are left out. */
export function buildEndedEvent({
  rankings,
  winnerId,
  reason,
  tiers,
  left,
}: Omit<MatchEndedPayload, "tiers"> & { tiers?: number[] | null }): GameEvent {
  return {
    type: "match.ended",
    payload: {
      rankings,
      winnerId,
      ...(reason !== undefined && { reason }),
      ...(tiers && { tiers }),
      ...(left && left.length > 0 && { left }),
    },
  };
}

/** The end of the match according to a snapshot; null while it's running. */
export function endedEventFromSnapshot(snapshot: MatchSnapshot): GameEvent | null {
  const { status, result = [], winnerId = null, resultTiers } = snapshot;
  if (status !== "finished" && status !== "abandoned") return null;
  return buildEndedEvent({
    rankings: result,
    winnerId,
    reason: status === "abandoned" ? "timeout" : undefined,
    tiers: resultTiers,
    left: playersOut(snapshot),
  });
}

/** Players who have surrendered or missed too many turns. */
export function playersOut({ players = [] }: Pick<MatchSnapshot, "players">): PlayerId[] {
  return players.filter((seat) => seat.out === true).map((seat) => seat.userId);
}

const readPlaces = itemsOf(or(isNumber, null));

export function outcomeFromEnded(
  { payload }: { payload: MatchEndedPayload },
  t: Translation["t"],
): TableOutcome {
  const { rankings, winnerId, tiers, reason } = payload;
  return {
    ranking: readPlaces(rankings),
    draw: winnerId === null,
    ...(Array.isArray(tiers) && { tiers: readPlaces(tiers) }),
    ...(reason === "timeout" && { subtitle: t("match.result.reason.timeout") }),
  };
}
