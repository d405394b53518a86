import { isNumber, isText, oneOf } from "@/core/checks";
import { type Clock, systemClock } from "@/core/clock";
import { isNativePlatform } from "@/core/native/nativeShell";
import { lenientReader, or } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { readAnswer } from "@/core/requests/readAnswer";
import { type ApiRequestOptions, apiRequest } from "@/core/requests/request";
import { isLost } from "@/core/requests/writeRecovery";
import { createStore, patchStore, type Store } from "@/core/store";

/**
 * The state of a rematch with the same opponent. `until` is in epoch milliseconds by this device's
 * clock.
 */
export type RematchPhase =
  | { kind: "idle" }
  | { kind: "offered" | "incoming"; until: number }
  | { kind: "over"; reason: RematchLoss };

/**
 * `declined` and `expired` concern the player's own offer. `withdrawn`: the opponent's offer has
 * expired or was taken back.
 */
export type RematchLoss = "declined" | "expired" | "withdrawn";

export interface RematchView {
  phase: RematchPhase;
  busy: boolean;
}

const readRematch = lenientReader({
  status: or(oneOf("matched", "offered", "incoming", "declined"), "idle"),
  matchId: or(isText, null),
  expiresAt: or(isNumber, 0),
});

interface RematchSetting {
  /** The match whose result is visible, or null. */
  endedMatch(): string | null;
  /** Converts server time in epoch seconds to this device's clock in milliseconds. */
  localTime(seconds: number): number;
  onEnterMatch(matchId: string): void;
  onError(key: string): void;
}

/** Offers the opponent a rematch, and responds to their offers. */
export interface RematchOffers {
  view: Pick<Store<RematchView>, "get" | "subscribe">;
  setPhase(phase: RematchPhase): void;
  /** The opponent has declined, or has taken their offer back. */
  declined(): void;
  /** Reads the current state from the server, because events may have been missed. */
  refresh(): Promise<void>;
  /** Offers a rematch, or accepts the opponent's offer. */
  want(): Promise<void>;
  /** Declines the opponent's offer, or takes back the player's own. */
  drop(): Promise<void>;
  reset(): void;
  /** Takes back an open offer, because the player won't be here when it's accepted. */
  leave(): void;
}

const IDLE = { kind: "idle" } as const;
const READ_AGAIN_MS = 750;

export function createRematchOffers(
  { endedMatch, localTime, onEnterMatch, onError }: RematchSetting,
  { clock, request }: { clock: Clock; request: typeof apiRequest } = {
    clock: systemClock,
    request: apiRequest,
  },
): RematchOffers {
  const view = createStore<RematchView>({ phase: IDLE, busy: false });
  /** The match for which the player's own offer is being sent, or is or may be open. */
  let offeredFor: string | null = null;
  let stopWaiting = () => {};

  const ask = (matchId: string, method: ApiRequestOptions["method"]) =>
    readAnswer(request(`/matches/${pathSegment(matchId)}/rematch`, { method }), readRematch);
  const setBusy = (busy: boolean) => patchStore(view, { busy });

  function setPhase(phase: RematchPhase): void {
    stopWaiting();
    patchStore(view, { phase });
    if (phase.kind !== "offered" && phase.kind !== "incoming") return;
    const left = phase.until - clock.now();
    // The offer has expired, or the response to it was missed.
    stopWaiting = clock.after(Math.max(0, left) + READ_AGAIN_MS, async () => {
      const isKnown = await readAgain();
      if (view.get().phase !== phase) return;
      if (view.get().busy) setPhase(phase);
      else if (!isKnown) lose("expired");
    });
  }

  /** Returns whether the server has answered. */
  async function readAgain(): Promise<boolean> {
    const { phase, busy } = view.get();
    const matchId = endedMatch();
    if (!matchId || busy) return false;
    const answer = await ask(matchId, "GET");
    if (view.get().phase !== phase || view.get().busy || endedMatch() !== matchId) return true;
    if (answer.ok && answer.data) apply(answer.data);
    return answer.ok && answer.data !== null;
  }

  /**
   * Only shows that the offer has ended. No new search starts, because the player may have put the
   * phone away.
   */
  function lose(reason: "declined" | "expired", isOwnRequest = false): void {
    const { kind } = view.get().phase;
    offeredFor = null;
    if (isOwnRequest || kind === "offered") setPhase({ kind: "over", reason });
    else if (kind === "incoming") setPhase({ kind: "over", reason: "withdrawn" });
  }

  /** `isOwnRequest`: this is the response to the player's own request. */
  function apply(
    { status, matchId, expiresAt }: ReturnType<typeof readRematch>,
    isOwnRequest = false,
  ): void {
    if (status === "matched") {
      offeredFor = null;
      if (matchId) onEnterMatch(matchId);
    } else if (status === "offered" || status === "incoming") {
      if (status === "offered") offeredFor = endedMatch();
      setPhase({ kind: status, until: localTime(expiresAt) });
    } else {
      lose(status === "declined" ? "declined" : "expired", isOwnRequest);
    }
  }

  return {
    view,
    setPhase,
    declined: () => lose("declined"),
    refresh: async () => void (await readAgain()),
    async want() {
      const matchId = endedMatch();
      if (!matchId || view.get().busy) return;
      setBusy(true);
      offeredFor = matchId;
      const sent = await ask(matchId, "POST");
      // The server may have received the offer although its response was lost.
      const answer = isLost(sent) ? await ask(matchId, "GET") : sent;
      setBusy(false);
      const data = answer.ok ? answer.data : null;
      const mayBeOpen = data?.status === "offered" || (isLost(sent) && !answer.ok);
      const left = offeredFor !== matchId || endedMatch() !== matchId;
      offeredFor = mayBeOpen && !left ? matchId : null;
      if (left) {
        if (mayBeOpen) void ask(matchId, "DELETE");
      } else if (data && (answer === sent || mayBeOpen || data.status === "matched")) {
        apply(data, true);
      } else if (answer.status !== 426 || !isNativePlatform()) {
        // If its version is too old, the Android app shows its own message on top of the result.
        onError("rematch.failed");
      }
    },
    async drop() {
      const matchId = endedMatch();
      if (!matchId || view.get().busy) return;
      setBusy(true);
      const answer = await ask(matchId, "DELETE");
      setBusy(false);
      // Otherwise the offer may still be open, and `leave` takes it back.
      if (answer.ok) offeredFor = null;
      if (endedMatch() === matchId) setPhase(IDLE);
    },
    reset() {
      offeredFor = null;
      setPhase(IDLE);
    },
    leave() {
      stopWaiting();
      if (offeredFor) void ask(offeredFor, "DELETE");
      offeredFor = null;
    },
  };
}
