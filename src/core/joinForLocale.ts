/** What stands between short texts in one line. */
export function localeJoiner(locale: string): string {
  return locale === "fa" ? "؛ " : " · ";
}

/** Joins the parts that are non-empty texts. */
export function joinForLocale(locale: string, parts: readonly unknown[]): string {
  const texts = parts.filter((part) => typeof part === "string" && part !== "");
  return texts.join(localeJoiner(locale));
}
