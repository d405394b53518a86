import { useMemo } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import type { MatchEndedPayload, TableOutcome } from "@/runtime/contract";
import { outcomeFromEnded } from "./matchEnd";

/** The end of a match in the words of its result; null while it goes on. */
export function useEndedOutcome(ended: MatchEndedPayload | null): TableOutcome | null {
  const { t } = useTranslation();
  return useMemo(() => ended && outcomeFromEnded({ payload: ended }, t), [ended, t]);
}
