import { dateTimeFormat } from "../../src/core/format";
import type { Season } from "../../src/domain/standing";

/** Start and end of a season, which is a month of the Persian calendar, in epoch seconds. */
export type SeasonTimes = Pick<Season, "key" | "startsAt" | "endsAt">;

export const DAY_S = 86_400;
/** Tehran no longer has daylight saving time. */
const TEHRAN_AHEAD_S = 3.5 * 3600;
const MAX_MONTH = 31;

/** Number of the day in Tehran, counted from 1 January 1970. */
export const dayAt = (seconds: number) => Math.floor((seconds + TEHRAN_AHEAD_S) / DAY_S);
export const startOfDay = (day: number) => day * DAY_S - TEHRAN_AHEAD_S;

/** 1 January 1970 was a Thursday, and weeks start on Saturday. */
const FIRST_SATURDAY = 2;
export const weekAt = (seconds: number) => Math.floor((dayAt(seconds) - FIRST_SATURDAY) / 7);
export const startOfWeek = (week: number) => startOfDay(week * 7 + FIRST_SATURDAY);

let latest: SeasonTimes | null = null;

export function seasonAt(seconds: number): SeasonTimes {
  if (latest && latest.startsAt <= seconds && seconds < latest.endsAt) return latest;
  const { year, month, day } = persianDate(seconds);
  const startsAt = startOfDay(dayAt(seconds) - day + 1);
  let endsAt = startsAt + MAX_MONTH * DAY_S;
  while (persianDate(endsAt).day !== 1) endsAt -= DAY_S;
  latest = { key: `${year}-${String(month).padStart(2, "0")}`, startsAt, endsAt };
  return latest;
}

function persianDate(seconds: number) {
  const format = dateTimeFormat("en", {
    calendar: "persian",
    numberingSystem: "latn",
    year: "numeric",
    month: "numeric",
    day: "numeric",
  });
  const date = { year: 0, month: 0, day: 0 };
  for (const { type, value } of format.formatToParts(seconds * 1000)) {
    if (type in date) date[type as keyof typeof date] = Number(value);
  }
  return date;
}
