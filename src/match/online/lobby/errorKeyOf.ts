import { isRecord } from "@/core/isRecord";
import { hasText } from "@/i18n/translation";

/** The text key that a refusal names, if this client has it. */
export function errorKeyOf(body: unknown, fallback: string): string {
  if (!isRecord(body)) return fallback;
  const key = [body.message, body.error].find((each) => typeof each === "string" && each !== "");
  return typeof key === "string" && hasText(key) ? key : fallback;
}
