/**
 * Stands in for a value that a text needs and was not given: an error where the product is made, and
 * nothing odd to read for players.
 */
export function missingValue(what: string): string {
  if (import.meta.env.DEV) console.error(`A text lacks its value: ${what}`);
  return "";
}

/** What no sentence can say: nothing at all, or a number that is none. */
export function isMissing(value: unknown): boolean {
  return value === undefined || value === null || Number.isNaN(value);
}
