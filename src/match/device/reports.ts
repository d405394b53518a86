import { afterPaint } from "@/core/defer/afterPaint";
import { lateModule } from "@/core/defer/lateModule";
import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";
import type { GameResult } from "@/runtime/rules/state";
import { playSteps } from "../playSteps";
import type { SavedRecord } from "./tableRecord";

/** Needed only at the end of a game. */
const reports = lateModule(() => import("./reportResult"));

/** Waits for the next paint, so that it doesn't delay the frame in which the last move begins. */
export function reportEnd(
  table: { gameId: string; snapshot(): SavedRecord },
  result: GameResult,
  bots: number,
  now: number,
  token: string | null,
): void {
  const { gameId } = table;
  afterPaint(() => {
    playSteps.notify({ step: "ended", gameId, mode: bots > 0 ? "bot" : "local" });
    const record = table.snapshot();
    reports.use(({ reportResult }) => reportResult(gameId, result, record, bots, now, token));
  });
}

/** The session token under which results may be reported; null for guests. */
export function reportableToken(): string | null {
  const token = sessionToken.get();
  return registration.isRegistered(token) ? token : null;
}
