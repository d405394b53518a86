import { useDateTimeFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { ShownRun } from "./useSoloTable";

const DAY_MS = 86_400_000;

/** `date` is the puzzle's number: days since 1970-01-01. Null in free play. */
export function usePuzzleDate(date: number | null, month: "short" | "long"): string | null {
  const format = useDateTimeFormat({ timeZone: "UTC", year: "numeric", month, day: "numeric" });
  return date === null ? null : format.format(date * DAY_MS);
}

/** Label of the button that switches to the daily puzzle or back. Null if the game has none. */
export function useDailyLabel(gameId: string, { view, date }: ShownRun): string | null {
  const { t } = useTranslation();
  const daily = view.game?.daily;
  if (!daily) return null;
  return t(date === null ? `${gameId}-solo:${daily.titleKey}` : "solo.daily.free");
}
