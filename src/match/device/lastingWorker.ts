import { systemClock } from "@/core/clock";
import { createBotSeatDriver } from "@/device/botSeatDriver";
import type { BotSeatDriver, BotSeatOptions } from "@/device/botSeats";
import type { BotEntry, BotWorker } from "@/runtime/bots/entry";
import type { CancelMessage, DecideMessage } from "@/runtime/bots/messages";

/** A rematch starts within this time; after that, the idle worker only wastes memory. */
const REMATCH_WITHIN_MS = 5000;

/** The worker of the last table that was left. */
let idleWorker: { gameId: string; worker: BotWorker } | null = null;

/**
 * Keeps the bots' worker alive for a short time after the table is left. A rematch then starts at
 * once, even if the device has gone offline.
 */
export function createLastingBots({ loadSource, ...options }: BotSeatOptions): BotSeatDriver {
  return createBotSeatDriver({
    ...options,
    ...(loadSource && { loadSource: async () => withLastingWorker(await loadSource()) }),
  });
}

function withLastingWorker(entry: BotEntry): BotEntry {
  const { gameId, spawnWorker } = entry;
  return spawnWorker ? { ...entry, spawnWorker: () => reusableWorker(gameId, spawnWorker) } : entry;
}

function reusableWorker(gameId: string, spawn: () => BotWorker): BotWorker {
  const worker = takeIdleWorker(gameId) ?? spawn();
  const released = new AbortController();
  const hear: BotWorker["addEventListener"] = (type: string, listener: never) =>
    worker.addEventListener(type, listener, { signal: released.signal });
  /** Ids of requests. The worker answers in order, but never answers cancelled requests. */
  let lastAsked = 0;
  let lastAnswered = 0;
  let broken = false;
  hear("message", ({ data }) => {
    lastAnswered = data.requestId;
  });
  hear("error", () => {
    broken = true;
  });
  return {
    addEventListener: hear,
    postMessage(message: DecideMessage | CancelMessage) {
      if (message.kind === "decide") lastAsked = message.requestId;
      worker.postMessage(message);
    },
    terminate() {
      released.abort();
      // A worker that is still computing would delay the next table.
      if (broken || lastAnswered < lastAsked) return worker.terminate();
      endIdleWorker();
      const left = { gameId, worker };
      idleWorker = left;
      systemClock.after(REMATCH_WITHIN_MS, () => {
        if (idleWorker === left) endIdleWorker();
      });
    },
  };
}

function takeIdleWorker(gameId: string): BotWorker | null {
  if (idleWorker?.gameId !== gameId) endIdleWorker();
  const worker = idleWorker?.worker ?? null;
  idleWorker = null;
  return worker;
}

function endIdleWorker(): void {
  idleWorker?.worker.terminate();
  idleWorker = null;
}
