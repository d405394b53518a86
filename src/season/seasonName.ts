/*
 * Names a season by the Persian month and year in which it starts, and falls back to the season's
 * key if the date can't be formatted.
 */
import { dateTimeFormat } from "@/core/format";
import type { Season } from "@/domain/standing";

/** Seasons are named after their Persian month, such as «دی ۱۴۰۵». */
export function seasonName(season: Pick<Season, "key" | "startsAt">, language: string): string {
  const format = dateTimeFormat(language, { calendar: "persian", month: "long", year: "numeric" });
  try {
    // The start is in epoch seconds, while the formatter takes milliseconds.
    const parts = format.formatToParts(season.startsAt * 1000);
    const textOf = (wanted: string) => parts.find(({ type }) => type === wanted)?.value;
    const [month, year] = [textOf("month"), textOf("year")];
    return month && year ? `${month} ${year}` : season.key;
  } catch {
    return season.key;
  }
}
