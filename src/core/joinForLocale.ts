const NO_BREAK_SPACE = "\u00a0";

/** The separator between short texts in one line. */
export function localeJoiner(locale: string): string {
  return locale === "fa" ? "؛ " : " · ";
}

/** Skips empty texts and values that aren't text. */
export function joinForLocale(locale: string, parts: readonly unknown[]): string {
  const texts = parts.filter((part) => typeof part === "string" && part !== "");
  return texts.join(localeJoiner(locale));
}

/** Prevents line breaks before separators. */
export function wrapAfterJoiners(text: string): string {
  return text.replaceAll(" · ", `${NO_BREAK_SPACE}· `);
}

/** Prevents line breaks, for example between a name and its number. */
export function unbroken(text: string): string {
  return text.replaceAll(" ", NO_BREAK_SPACE);
}
