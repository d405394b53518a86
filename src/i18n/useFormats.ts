import { serverNow } from "@/core/connection/serverTime";
import { dateTimeFormat, listFormat, numberFormat, relativeTimeFormat } from "@/core/format";
import type { Language } from "@/domain/settingsTypes";
import { useTranslation } from "./useTranslation";

export function useLanguage(): Language {
  return useTranslation().language;
}

export function useNumberFormat(options?: Intl.NumberFormatOptions): Intl.NumberFormat {
  return numberFormat(useLanguage(), options);
}

export function useDateTimeFormat(options?: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
  return dateTimeFormat(useLanguage(), options);
}

export function useListFormat(options?: Intl.ListFormatOptions): Intl.ListFormat {
  return listFormat(useLanguage(), options);
}

export function useRelativeTimeFormat(
  options?: Intl.RelativeTimeFormatOptions,
): Intl.RelativeTimeFormat {
  return relativeTimeFormat(useLanguage(), options);
}

/** Formats epoch seconds as "5 minutes ago" or "in 2 days". */
export function useRelativeTime(): (at: number) => string {
  const format = useRelativeTimeFormat();
  return (at) => relativeTime(at, format, serverNow());
}

/** Formats epoch seconds as a date with a short month. */
export function useShortDate(): (at: number) => string {
  const format = useDateTimeFormat({ year: "numeric", month: "short", day: "numeric" });
  return (at) => format.format(at * 1000);
}

/** Formats seconds as minutes and seconds, such as 4:07. Negative values become 0:00. */
export function useCountdownFormat(): (seconds: number) => string {
  const minutes = useNumberFormat({ useGrouping: false });
  const twoDigits = useNumberFormat({ useGrouping: false, minimumIntegerDigits: 2 });
  return (seconds) => {
    const whole = Math.floor(Math.max(0, seconds));
    return `${minutes.format(Math.floor(whole / 60))}:${twoDigits.format(whole % 60)}`;
  };
}

/** For gems, points and other amounts. */
export function useAmountFormat(): Intl.NumberFormat {
  return useNumberFormat();
}

/** Rounds each unit from the next smaller one, so that 23.6 hours become a day. */
export function relativeTime(at: number, format: Intl.RelativeTimeFormat, now: number): string {
  const minutes = roundEvenly((at * 1000 - now) / 60_000);
  if (Math.abs(minutes) < 60) return format.format(minutes, "minute");
  const hours = roundEvenly(minutes / 60);
  if (Math.abs(hours) < 24) return format.format(hours, "hour");
  return format.format(roundEvenly(hours / 24), "day");
}

/** Rounds halves away from zero, so that past and future behave alike. */
function roundEvenly(value: number): number {
  return Math.sign(value) * Math.round(Math.abs(value));
}
