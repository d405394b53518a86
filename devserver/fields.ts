/** The trimmed text of a field; empty if it isn't a string. */
export function textOf(value: unknown): string {
  return typeof value === "string" ? value.trim() : "";
}
