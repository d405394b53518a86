const TEHRAN = "Asia/Tehran";

/** Uses Persian digits for Persian, and Latin digits otherwise. */
export const numberFormat = cachedByLocale<Intl.NumberFormatOptions, Intl.NumberFormat>(
  (locale, options) => new Intl.NumberFormat(locale, options),
);

/** Uses Tehran time unless the options name another time zone. */
export const dateTimeFormat = cachedByLocale<Intl.DateTimeFormatOptions, Intl.DateTimeFormat>(
  (locale, options) => new Intl.DateTimeFormat(locale, { timeZone: TEHRAN, ...options }),
);

/** Options that add the time zone's name, "Iran Time", if the device uses another time zone. */
export function zoneName(): Intl.DateTimeFormatOptions {
  const isTehran = new Intl.DateTimeFormat().resolvedOptions().timeZone === TEHRAN;
  return isTehran ? {} : { timeZoneName: "shortGeneric" };
}

export const listFormat = cachedByLocale<Intl.ListFormatOptions, Intl.ListFormat>(
  (locale, options) => new Intl.ListFormat(locale, options),
);

export const pluralRules = cachedByLocale<Intl.PluralRulesOptions, Intl.PluralRules>(
  (locale, options) => new Intl.PluralRules(locale, options),
);

/** Says "yesterday" instead of "1 day ago". */
export const relativeTimeFormat = cachedByLocale<
  Intl.RelativeTimeFormatOptions,
  Intl.RelativeTimeFormat
>((locale, options) => new Intl.RelativeTimeFormat(locale, { numeric: "auto", ...options }));

export const collator = cachedByLocale<Intl.CollatorOptions, Intl.Collator>(
  (locale, options) => new Intl.Collator(locale, options),
);

/** The date in Tehran, in whole days since 1970-01-01. */
export function tehranDay(instant: number | Date): number {
  const { year, month, day } = tehranParts(instant);
  return Date.UTC(year, month - 1, day) / 86_400_000;
}

/** The hour in Tehran, 0 to 23. */
export function tehranHour(instant: number | Date): number {
  return tehranParts(instant).hour;
}

/** Keeps a name from changing the text direction of the sentence around it. */
export function isolateText(text: string): string {
  return `\u2068${text}\u2069`;
}

/** For codes and tags. Doesn't depend on the language. */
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

/** `Intl` formatters are slow to create and used on every render, so they are cached. */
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
