/**
 * Numbers, lists, dates and text order as the two languages write them.
 * Formatters are costly to make and are asked for on every render, so each is made once.
 */

const TEHRAN = "Asia/Tehran";

/** The number formatter of a language: Persian digits for Persian, Latin ones otherwise. */
export const numberFormat = cachedByLocale<Intl.NumberFormatOptions, Intl.NumberFormat>(
  (locale, options) => new Intl.NumberFormat(locale, options),
);

/** The date formatter of a language, in Tehran's time unless the options name another zone. */
export const dateTimeFormat = cachedByLocale<Intl.DateTimeFormatOptions, Intl.DateTimeFormat>(
  (locale, options) => new Intl.DateTimeFormat(locale, { timeZone: TEHRAN, ...options }),
);

/** What a time of day needs beside it where people's own clocks show another one: "Iran Time". */
export function zoneName(): Intl.DateTimeFormatOptions {
  const isTehran = new Intl.DateTimeFormat().resolvedOptions().timeZone === TEHRAN;
  return isTehran ? {} : { timeZoneName: "shortGeneric" };
}

/** The formatter that joins several texts into one list. */
export const listFormat = cachedByLocale<Intl.ListFormatOptions, Intl.ListFormat>(
  (locale, options) => new Intl.ListFormat(locale, options),
);

/** Which form of a plural a number takes. */
export const pluralRules = cachedByLocale<Intl.PluralRulesOptions, Intl.PluralRules>(
  (locale, options) => new Intl.PluralRules(locale, options),
);

/** The formatter behind "2 minutes ago"; says "yesterday" where the language has a word. */
export const relativeTimeFormat = cachedByLocale<
  Intl.RelativeTimeFormatOptions,
  Intl.RelativeTimeFormat
>((locale, options) => new Intl.RelativeTimeFormat(locale, { numeric: "auto", ...options }));

/** The order in which a language sorts names. */
export const collator = cachedByLocale<Intl.CollatorOptions, Intl.Collator>(
  (locale, options) => new Intl.Collator(locale, options),
);

/** The calendar day of an instant in Tehran, as whole days since 1970-01-01. */
export function tehranDay(instant: number | Date): number {
  const { year, month, day } = tehranParts(instant);
  return Date.UTC(year, month - 1, day) / 86_400_000;
}

/** The hour of an instant in Tehran, 0 to 23. */
export function tehranHour(instant: number | Date): number {
  return tehranParts(instant).hour;
}

/** Keeps a name from turning the sentence around it when the two run in opposite directions. */
export function isolateText(text: string): string {
  return `\u2068${text}\u2069`;
}

/** Codes and tags in capitals, the same way in every language. */
export function upperCase(text: string): string {
  return text.toUpperCase();
}

function tehranParts(instant: number | Date) {
  const format = dateTimeFormat("en", {
    calendar: "gregory",
    numberingSystem: "latn",
    year: "numeric",
    month: "numeric",
    day: "numeric",
    hour: "numeric",
    hourCycle: "h23",
  });
  const parts = { year: 0, month: 0, day: 0, hour: 0 };
  for (const { type, value } of format.formatToParts(instant)) {
    if (type in parts) parts[type as keyof typeof parts] = Number(value);
  }
  return parts;
}

function cachedByLocale<Options, Format>(make: (locale: string, options?: Options) => Format) {
  const made = new Map<string, Format>();
  return (language: string, options?: Options): Format => {
    const locale = language.startsWith("fa") ? "fa-IR" : "en-US";
    const key = `${locale} ${JSON.stringify(options)}`;
    let format = made.get(key);
    if (!format) {
      format = make(locale, options);
      made.set(key, format);
    }
    return format;
  };
}
