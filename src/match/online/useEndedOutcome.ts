import { useMemo } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import type { MatchEndedPayload, TableOutcome } from "@/runtime/contract";
import { outcomeFromEnded } from "./matchEnd";

/** The outcome for the result panel, in the current language; null while the match is running. */
export function useEndedOutcome(ended: MatchEndedPayload | null): TableOutcome | null {
  const { t } = useTranslation();
  return useMemo(() => ended && outcomeFromEnded({ payload: ended }, t), [ended, t]);
}
