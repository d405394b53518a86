import { isRecord } from "@/core/isRecord";

/** What the server says of a refused request; null when it says nothing. */
export function errorMessageOf(body: unknown): string | null {
  return isRecord(body) && typeof body.message === "string" ? body.message : null;
}

/** Whether the match is closed to spectators, or watching is switched off altogether. */
export function isNotWatchableKey(message: string | null): boolean {
  return message === "matches.errors.not_watchable" || message === "switches.off.spectate";
}
