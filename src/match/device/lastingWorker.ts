import { systemClock } from "@/core/clock";
import type { BotEntry, BotWorker } from "@/runtime/bots/entry";
import type { CancelMessage, DecideMessage } from "@/runtime/bots/messages";
import { createBotSeatDriver } from "@/runtime/device/botSeatDriver";
import type { BotSeatDriver, BotSeatOptions } from "@/runtime/device/botSeats";

/** A rematch opens its table at once; later, nobody is coming back for the worker. */
const REMATCH_WITHIN_MS = 5000;

/** The worker that the last table left, with nothing more to do. */
let rested: { gameId: string; worker: BotWorker } | null = null;

/**
 * Bots whose worker outlives the table for a moment. A rematch finds it ready, also when the network
 * has gone since the first game.
 */
export function seatLastingBots({ loadSource, ...options }: BotSeatOptions): BotSeatDriver {
  return createBotSeatDriver({
    ...options,
    ...(loadSource && { loadSource: async () => withLastingWorker(await loadSource()) }),
  });
}

function withLastingWorker(entry: BotEntry): BotEntry {
  const { gameId, spawnWorker } = entry;
  return spawnWorker ? { ...entry, spawnWorker: () => lend(gameId, spawnWorker) } : entry;
}

function lend(gameId: string, spawn: () => BotWorker): BotWorker {
  const worker = takeRested(gameId) ?? spawn();
  const returned = new AbortController();
  const hear: BotWorker["addEventListener"] = (type: string, listener: never) =>
    worker.addEventListener(type, listener, { signal: returned.signal });
  let owed = 0;
  let broken = false;
  hear("message", () => {
    owed -= 1;
  });
  hear("error", () => {
    broken = true;
  });
  return {
    addEventListener: hear,
    postMessage(message: DecideMessage | CancelMessage) {
      if (message.kind === "decide") owed += 1;
      worker.postMessage(message);
    },
    terminate() {
      returned.abort();
      // Whoever may still be thinking, or never stops, is of no use to the next table.
      if (broken || owed > 0) return worker.terminate();
      dismissRested();
      const left = { gameId, worker };
      rested = left;
      systemClock.after(REMATCH_WITHIN_MS, () => {
        if (rested === left) dismissRested();
      });
    },
  };
}

function takeRested(gameId: string): BotWorker | null {
  if (rested?.gameId !== gameId) dismissRested();
  const worker = rested?.worker ?? null;
  rested = null;
  return worker;
}

function dismissRested(): void {
  rested?.worker.terminate();
  rested = null;
}
