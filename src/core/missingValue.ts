/** Replaces a missing value in a text by nothing. Logs an error during development. */
export function missingValue(what: string): string {
  if (import.meta.env.DEV) console.error(`A text lacks its value: ${what}`);
  return "";
}

/** Null, undefined or NaN. */
export function isMissing(value: unknown): boolean {
  return value === undefined || value === null || Number.isNaN(value);
}
