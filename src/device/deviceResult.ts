import { apiRequest } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import type { GameResult } from "@/runtime/rules/state";
import type { SeatKind } from "./seats";

/** How a finished device table is told to the server. */
export interface DeviceResultBody extends Pick<GameResult, "rankings" | "tiers" | "draw"> {
  game: string;
  seats: SeatKind[];
  /** Actions applied at the table. */
  moves: number;
  /** Since the table started, from 0 to a day. */
  durationSeconds: number;
  /** The table's own key. */
  key: string;
}

const RESULTS_PATH = "/device/results";

/**
 * Reports the result once, under the session that the table was started in. `tokenAtStart` is null
 * for a table that is not reported.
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
