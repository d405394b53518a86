import { useMemo } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import type { MatchEndedPayload, TableOutcome } from "@/runtime/contract";

/** The end of a match in the words of its result; null while it goes on. */
export function useEndedOutcome(ended: MatchEndedPayload | null): TableOutcome | null {
  const { t } = useTranslation();
  return useMemo(() => {
    if (!ended) return null;
    const { rankings, winnerId, tiers, reason } = ended;
    return {
      ranking: numbersIn(rankings),
      draw: winnerId === null,
      ...(Array.isArray(tiers) && { tiers: numbersIn(tiers) }),
      ...(reason === "timeout" && { subtitle: t("match.result.reason.timeout") }),
    };
  }, [ended, t]);
}

const numbersIn = (list: unknown): number[] =>
  Array.isArray(list) ? list.filter((each) => typeof each === "number") : [];
