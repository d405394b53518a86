import type { subscribeAppActive } from "@/core/appActivity";
import { type Clock, repeat } from "@/core/clock";
import { listenTo } from "@/core/events";
import { newHexKey } from "@/core/hexKey";
import { isRecord } from "@/core/isRecord";
import { isCount } from "@/core/numbers";
import { pathSegment } from "@/core/requests/pathSegment";
import type { ApiResult, apiRequest } from "@/core/requests/request";
import { errorMessageOf, isNotWatchableKey } from "@/match/online/refusals";

/** The server's answer to a spectator's heartbeat. */
export type SpectatorBeatAnswer =
  | { kind: "counted"; count: number | null; watchChannel?: string | null }
  /** The match can't be watched any more. */
  | { kind: "closed" }
  | { kind: "ended" }
  | { kind: "failed" };

interface BeatSetting {
  matchId: string;
  onAnswer(answer: SpectatorBeatAnswer): void;
  /** Called when the application is visible again. */
  onReturn(): void;
}

interface BeatWorld {
  clock: Clock;
  request: typeof apiRequest;
  watchActivity: typeof subscribeAppActive;
}

const BEAT_MS = 15_000;

/** Counts the visitor as a spectator. Returns a function that stops. */
export function beatAsSpectator(
  { matchId, onAnswer, onReturn }: BeatSetting,
  { clock, request, watchActivity }: BeatWorld,
): () => void {
  const path = `/matches/${pathSegment(matchId)}/spectators`;
  // Two tabs of one person count separately.
  const tab = newHexKey();
  let counted = false;
  let over = false;
  let left = false;
  let cancel = () => {};

  async function beat(): Promise<void> {
    counted = true;
    const answer = readAnswer(await request(path, { body: { tab } }));
    if (left) return;
    if (answer.kind === "closed" || answer.kind === "ended") {
      over = true;
      cancel();
    }
    onAnswer(answer);
  }

  let first = true;
  const stop = watchActivity((active) => {
    const returns = active && !first;
    first = false;
    cancel();
    if (!active || over) return;
    cancel = repeat(clock, BEAT_MS, beat);
    void beat();
    if (returns) onReturn();
  });

  function signOff(): void {
    if (counted && !over) void request(`${path}/leave`, { body: { tab }, keepalive: true });
    counted = false;
  }
  const stopUnload = listenTo(globalThis.window, "pagehide", signOff);

  return () => {
    left = true;
    stop();
    stopUnload();
    cancel();
    signOff();
  };
}

function readAnswer({ ok, status, data }: ApiResult): SpectatorBeatAnswer {
  if (ok && isRecord(data)) {
    const { spectators, watchChannel } = data;
    const count = isCount(spectators) ? spectators : null;
    const isChannel = typeof watchChannel === "string" || watchChannel === null;
    return { kind: "counted", count, ...(isChannel && { watchChannel }) };
  }
  if (status === 403 && isNotWatchableKey(errorMessageOf(data))) return { kind: "closed" };
  return { kind: status === 409 ? "ended" : "failed" };
}
