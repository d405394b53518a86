/** The separator between short texts in one line. */
export function localeJoiner(locale: string): string {
  return locale === "fa" ? "؛ " : " · ";
}

/** Skips empty texts and values that aren't text. */
export function joinForLocale(locale: string, parts: readonly unknown[]): string {
  const texts = parts.filter((part) => typeof part === "string" && part !== "");
  return texts.join(localeJoiner(locale));
}
