import { useDateTimeFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { ShownRun } from "./useSoloTable";

const DAY_MS = 86_400_000;

/** The date of a daily puzzle, which is numbered by its day; null in free play. */
export function usePuzzleDate(date: number | null, month: "short" | "long"): string | null {
  const format = useDateTimeFormat({ timeZone: "UTC", year: "numeric", month, day: "numeric" });
  return date === null ? null : format.format(date * DAY_MS);
}

/** What the way to the daily puzzle, or back from it, is called; null for a game without one. */
export function useDailyLabel(gameId: string, { view, date }: ShownRun): string | null {
  const { t } = useTranslation();
  const daily = view.game?.daily;
  if (!daily) return null;
  return t(date === null ? `${gameId}-solo:${daily.titleKey}` : "solo.daily.free");
}
