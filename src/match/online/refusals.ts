import { isRecord } from "@/core/isRecord";

/** The message in an error response, or null. */
export function errorMessageOf(body: unknown): string | null {
  return isRecord(body) && typeof body.message === "string" ? body.message : null;
}

/** Whether this match can't be watched, or watching is switched off altogether. */
export function isNotWatchableKey(message: string | null): boolean {
  return message === "matches.errors.not_watchable" || message === "switches.off.spectate";
}
