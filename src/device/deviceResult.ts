import { apiRequest } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import type { GameResult } from "@/runtime/rules/state";

/** Seat kinds in the server's format. */
export type SeatKind = "me" | "bot" | "guest";

/** The report to the server about a finished table on this device. */
export interface DeviceResultBody extends Pick<GameResult, "rankings" | "tiers" | "draw"> {
  game: string;
  seats: SeatKind[];
  /** Number of actions played. */
  moves: number;
  /** From the start of the table; 0 to one day. */
  durationSeconds: number;
  /** The table's UUID, which identifies repeated reports. */
  key: string;
}

/** The player comes first and the bots last. Without bots, all seats are guests. */
export function seatPlan(seats: number, bots: number): SeatKind[] {
  return Array.from({ length: seats }, (_, seat) => {
    if (bots <= 0) return "guest";
    if (seat === 0) return "me";
    return seat >= seats - bots ? "bot" : "guest";
  });
}

const RESULTS_PATH = "/device/results";

/**
 * Sends the report only if the session in which the table started is still active. `tokenAtStart`
 * is null for tables that aren't reported.
 */
export async function reportDeviceResult(
  body: DeviceResultBody,
  tokenAtStart: string | null,
): Promise<"sent" | "failed" | "skipped"> {
  const sameSession = tokenAtStart !== null && sessionToken.get() === tokenAtStart;
  if (!sameSession || navigator.onLine === false) return "skipped";
  const answer = await apiRequest(RESULTS_PATH, { method: "POST", body });
  return answer.ok ? "sent" : "failed";
}
