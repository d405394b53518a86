import { isNumber, isText, oneOf } from "@/core/checks";
import { type Clock, systemClock } from "@/core/clock";
import { isNativePlatform } from "@/core/native/nativeShell";
import { lenientReader, or } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { readAnswer } from "@/core/requests/readAnswer";
import { type ApiRequestOptions, apiRequest } from "@/core/requests/request";
import { createStore, patchStore, type Store } from "@/core/store";

/** How another match with the same opponent stands; `until` is in epoch milliseconds of this device. */
export type RematchPhase =
  | { kind: "idle" }
  | { kind: "offered" | "incoming"; until: number }
  | { kind: "over"; reason: RematchLoss };

/** The own offer was declined or not answered; or the other's has run out, or was taken back. */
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
  /** The match whose result stands. */
  endedMatch(): string | null;
  /** A moment of the server, in epoch seconds, as this device's clock will show it. */
  localTime(seconds: number): number;
  onEnterMatch(matchId: string): void;
  onError(key: string): void;
}

/** Offers the opponent another match, and answers theirs. */
export interface RematchOffers {
  view: Pick<Store<RematchView>, "get" | "subscribe">;
  setPhase(phase: RematchPhase): void;
  /** The other player doesn't want to, or not any more. */
  declined(): void;
  /** News of an offer may have been missed. */
  lookAgain(): Promise<void>;
  /** Offers, or accepts what is offered. */
  want(): Promise<void>;
  /** Declines, or takes the own offer back. */
  drop(): Promise<void>;
  reset(): void;
  /** The screen goes away: nobody would be there to accept an own offer that is still out. */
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
  /** The match for which an own offer is out or on its way. */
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
    // Nobody has answered in time, or the answer did not arrive here.
    stopWaiting = clock.after(Math.max(0, left) + READ_AGAIN_MS, async () => {
      const isKnown = await readAgain();
      if (view.get().phase !== phase) return;
      if (view.get().busy) setPhase(phase);
      else if (!isKnown) lose("expired");
    });
  }

  /** Answers whether the server has said how things stand. */
  async function readAgain(): Promise<boolean> {
    const { phase, busy } = view.get();
    const matchId = endedMatch();
    if (!matchId || busy) return false;
    const answer = await ask(matchId, "GET");
    if (view.get().phase !== phase || view.get().busy || endedMatch() !== matchId) return true;
    if (answer.ok && answer.data) apply(answer.data);
    return answer.ok && answer.data !== null;
  }

  /** Who has asked may have put the phone away since: the result stays, and nobody is searched for. */
  function lose(reason: "declined" | "expired", asked = false): void {
    const { kind } = view.get().phase;
    offeredFor = null;
    if (asked || kind === "offered") setPhase({ kind: "over", reason });
    else if (kind === "incoming") setPhase({ kind: "over", reason: "withdrawn" });
  }

  /** `asked`: it answers this player's own wish. */
  function apply(
    { status, matchId, expiresAt }: ReturnType<typeof readRematch>,
    asked = false,
  ): void {
    if (status === "matched") {
      offeredFor = null;
      if (matchId) onEnterMatch(matchId);
    } else if (status === "offered" || status === "incoming") {
      if (status === "offered") offeredFor = endedMatch();
      setPhase({ kind: status, until: localTime(expiresAt) });
    } else {
      lose(status === "declined" ? "declined" : "expired", asked);
    }
  }

  return {
    view,
    setPhase,
    declined: () => lose("declined"),
    lookAgain: async () => void (await readAgain()),
    async want() {
      const matchId = endedMatch();
      if (!matchId || view.get().busy) return;
      setBusy(true);
      offeredFor = matchId;
      const answer = await ask(matchId, "POST");
      setBusy(false);
      const left = offeredFor !== matchId || endedMatch() !== matchId;
      offeredFor = null;
      if (left) {
        if (answer.ok && answer.data?.status === "offered") void ask(matchId, "DELETE");
      } else if (answer.ok && answer.data) {
        apply(answer.data, true);
      } else if (answer.status !== 426 || !isNativePlatform()) {
        // Of too old a version the Android application tells by itself, over the result.
        onError("rematch.failed");
      }
    },
    async drop() {
      const matchId = endedMatch();
      if (!matchId || view.get().busy) return;
      setBusy(true);
      offeredFor = null;
      await ask(matchId, "DELETE");
      setBusy(false);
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
