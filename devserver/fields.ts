/** The text of a field, trimmed; empty when it holds none. */
export function textOf(value: unknown): string {
  return typeof value === "string" ? value.trim() : "";
}
