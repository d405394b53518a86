import { isNumber } from "@/core/checks";
import { itemsOf, or } from "@/core/reading";
import type { Translation } from "@/i18n/translation";
import type { GameEvent, MatchEndedPayload, TableOutcome } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import type { MatchSnapshot } from "./records";

/** The end of a match as tables and screens are told of it; absent parts stay absent. */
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

/** The end that a snapshot tells of; null while the match goes on. */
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

/** Who plays no more: they gave up, or missed too many turns. */
export function playersOut({ players = [] }: Pick<MatchSnapshot, "players">): PlayerId[] {
  return players.filter((seat) => seat.out === true).map((seat) => seat.userId);
}

const readPlaces = itemsOf(or(isNumber, null));

/** The end of a match as its result shows it. */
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
