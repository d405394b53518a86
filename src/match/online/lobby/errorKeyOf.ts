import { isRecord } from "@/core/isRecord";
import { hasText } from "@/i18n/translation";

/** Returns the text key in an error response, or `fallback` if this version has no such text. */
export function errorKeyOf(body: unknown, fallback: string): string {
  if (!isRecord(body)) return fallback;
  const key = [body.message, body.error].find((each) => typeof each === "string" && each !== "");
  return typeof key === "string" && hasText(key) ? key : fallback;
}
