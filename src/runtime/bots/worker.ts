import { type Clock, systemClock } from "@/core/clock";
import { decide } from "./decide";
import { type DecidedMessage, type DecideMessage, readPageMessage } from "./messages";
import type { BotStrategy } from "./strategy";

/** The part of a worker's `self` that is used here. */
export interface WorkerScope {
  addEventListener(type: "message", listener: (event: MessageEvent) => void): void;
  postMessage(message: DecidedMessage): void;
}

/** Called at the end of every worker file. Decides one request at a time, in order. */
export function serveBotWorker(
  strategy: BotStrategy,
  scope: WorkerScope,
  clock: Clock = systemClock,
): void {
  const queue: DecideMessage[] = [];
  let scheduled = false;

  scope.addEventListener("message", ({ data }) => {
    const message = readPageMessage(data);
    if (message?.kind === "decide") {
      queue.push(message);
      schedule();
    } else if (message?.kind === "cancel") {
      const waiting = queue.findIndex(({ requestId }) => requestId === message.requestId);
      if (waiting >= 0) queue.splice(waiting, 1);
    }
  });

  /** Runs each decision in its own task, so that cancel messages can arrive in between. */
  function schedule(): void {
    if (scheduled) return;
    scheduled = true;
    clock.after(0, run);
  }

  function run(): void {
    scheduled = false;
    const next = queue.shift();
    try {
      if (next) scope.postMessage(answer(next));
    } finally {
      if (queue.length > 0) schedule();
    }
  }

  function answer({ requestId, request }: DecideMessage): DecidedMessage {
    const { gameId, matchId, seq, playerId } = request;
    const before = clock.now();
    const outcome = decide(strategy, request);
    const elapsedMs = clock.now() - before;
    return { kind: "decided", requestId, gameId, matchId, seq, playerId, outcome, elapsedMs };
  }
}
