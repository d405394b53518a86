import { useDateTimeFormat } from "@/i18n/useFormats";

const DAY_MS = 86_400_000;

/** The date of a daily puzzle, which is numbered by its day; null in free play. */
export function usePuzzleDate(date: number | null, month: "short" | "long"): string | null {
  const format = useDateTimeFormat({ timeZone: "UTC", year: "numeric", month, day: "numeric" });
  return date === null ? null : format.format(date * DAY_MS);
}
