import { type Clock, systemClock } from "@/core/clock";
import type { BotEntry, BotWorker, DecideNow } from "./entry";
import { errorText } from "./errorText";
import {
  type CancelMessage,
  type DecidedMessage,
  type DecideMessage,
  readDecidedMessage,
} from "./messages";
import type { BotDecision, BotRequest } from "./strategy";

/** A fault to log in the console. */
export interface BotDiagnostic {
  gameId: string;
  matchId: string;
  seq: number;
  reason: string;
}

/** The page's side of a game's bot. Settles every request exactly once. */
export interface BotRunner {
  /** Resolves to null if the request was cancelled, or if the worker decided another position. */
  decide(request: BotRequest): Promise<BotDecision | null>;
  /** Starts the worker before the first request. */
  warmUp(): void;
  /** Resolves all pending requests to null. The runner stays usable. */
  cancelAll(): void;
  /** Like `cancelAll`, but also terminates the worker; later requests resolve to null. */
  dispose(): void;
}

const OVERRUN_FACTOR = 4;
const OVERRUN_SLACK_MS = 1500;

interface PendingRequest {
  request: BotRequest;
  answer: (decision: BotDecision | null) => void;
  /** Cancels the timeout. */
  stopTimer(): void;
}

/**
 * Decides in the game's worker. After the worker has failed once, the page decides everything: its
 * decisions are the same, but they block the page.
 */
export function createBotRunner(
  entry: BotEntry,
  onDiagnostic?: (diagnostic: BotDiagnostic) => void,
  clock: Clock = systemClock,
): BotRunner {
  const pending = new Map<number, PendingRequest>();
  let nextId = 1;
  let worker: BotWorker | null = null;
  let onPageOnly = !entry.spawnWorker;
  let pageDecide: Promise<DecideNow> | null = null;
  let disposed = false;

  function decide(request: BotRequest): Promise<BotDecision | null> {
    if (disposed) return Promise.resolve(null);
    const id = nextId++;
    return new Promise((answer) => {
      pending.set(id, { request, answer, stopTimer() {} });
      const thinker = workerToAsk();
      if (!thinker) {
        void decideOnPage(id);
        return;
      }
      limitWaiting(id, () => giveUp(id, "worker overran its budget"));
      try {
        thinker.postMessage({ kind: "decide", requestId: id, request } satisfies DecideMessage);
      } catch {
        // The request can't be cloned for the worker, but the page can still decide it.
        giveUp(id, "worker raised an error");
      }
    });
  }

  function limitWaiting(id: number, onTimeout: () => void): void {
    const waiting = pending.get(id)!;
    const patience = waiting.request.budgetMs * OVERRUN_FACTOR + OVERRUN_SLACK_MS;
    waiting.stopTimer();
    waiting.stopTimer = clock.after(patience, onTimeout);
  }

  function workerToAsk(): BotWorker | null {
    if (onPageOnly || worker) return worker;
    try {
      const spawned = entry.spawnWorker!();
      // Ignores messages from a worker that was already given up.
      spawned.addEventListener("message", ({ data }) => worker === spawned && receive(data));
      spawned.addEventListener("error", () => worker === spawned && workerFailed());
      worker = spawned;
    } catch {
      onPageOnly = true;
    }
    return worker;
  }

  function receive(data: unknown): void {
    const message = readDecidedMessage(data);
    const waiting = message && pending.get(message.requestId);
    if (!waiting) return;
    if (answersRequest(message, waiting.request)) {
      settle(message.requestId, message.outcome);
    } else {
      report(waiting.request, "worker answered a different position");
      settle(message.requestId, null);
    }
  }

  /**
   * Only the newest position is still current, so the page decides that one and drops the others.
   */
  function workerFailed(): void {
    const ids = [...pending.keys()];
    const newest = ids.pop();
    for (const id of ids) settle(id, null);
    if (newest === undefined) abandonWorker();
    else giveUp(newest, "worker raised an error");
  }

  function giveUp(id: number, reason: string): void {
    abandonWorker();
    const waiting = pending.get(id);
    if (!waiting) return;
    report(waiting.request, reason);
    void decideOnPage(id);
  }

  function abandonWorker(): void {
    onPageOnly = true;
    worker?.terminate();
    worker = null;
  }

  async function decideOnPage(id: number): Promise<void> {
    // A stalled download neither succeeds nor fails.
    limitWaiting(id, () => settle(id, failed("strategy takes too long to load")));
    let decideNow: DecideNow;
    try {
      pageDecide ??= entry.decide();
      decideNow = await pageDecide;
    } catch (error) {
      pageDecide = null;
      settle(id, failed(`strategy unavailable: ${errorText(error)}`));
      return;
    }
    const waiting = pending.get(id);
    if (!waiting) return;
    try {
      settle(id, decideNow(waiting.request));
    } catch (error) {
      settle(id, failed(`decision threw: ${errorText(error)}`));
    }
  }

  function settle(id: number, decision: BotDecision | null): void {
    const waiting = pending.get(id);
    if (!waiting) return;
    waiting.stopTimer();
    pending.delete(id);
    if (decision?.status === "move" && decision.warning) report(waiting.request, decision.warning);
    waiting.answer(decision);
  }

  function cancelAll(): void {
    for (const id of pending.keys()) {
      worker?.postMessage({ kind: "cancel", requestId: id } satisfies CancelMessage);
      settle(id, null);
    }
  }

  function report({ gameId, matchId, seq }: BotRequest, reason: string): void {
    onDiagnostic?.({ gameId, matchId, seq, reason });
  }

  return {
    decide,
    warmUp() {
      if (!disposed) workerToAsk();
    },
    cancelAll,
    dispose() {
      disposed = true;
      for (const id of pending.keys()) settle(id, null);
      abandonWorker();
    },
  };
}

function answersRequest(message: DecidedMessage, request: BotRequest): boolean {
  return (
    message.gameId === request.gameId &&
    message.matchId === request.matchId &&
    message.seq === request.seq &&
    message.playerId === request.playerId
  );
}

function failed(reason: string): BotDecision {
  return { status: "failed", move: null, options: 0, reason };
}
