import { reportDeviceResult, seatPlan } from "@/device/deviceResult";
import type { GameResult } from "@/runtime/rules/state";
import type { SavedRecord } from "./tableRecord";

const MAX_SECONDS = 86_400;

/** Reports the result to the server. Not retried, because no reward depends on it. */
export function reportResult(
  gameId: string,
  { rankings, tiers, draw }: GameResult,
  { key, players, moves, startedAt }: SavedRecord,
  bots: number,
  now: number,
  token: string | null,
): void {
  const seconds = Math.round((now - startedAt) / 1000);
  const body = {
    game: gameId,
    seats: seatPlan(players.length, bots),
    rankings,
    tiers,
    draw,
    moves,
    durationSeconds: Math.min(MAX_SECONDS, Math.max(0, seconds)),
    key,
  };
  void reportDeviceResult(body, token);
}
