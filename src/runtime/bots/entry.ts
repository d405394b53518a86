import { decide } from "./decide";
import type { BotDecision, BotRequest, BotStrategy } from "./strategy";

/** Answers a request at once, on whatever thread it runs. */
export type DecideNow = (request: BotRequest) => BotDecision;

/** What the page needs of a game's background worker. */
export type BotWorker = Pick<Worker, "postMessage" | "terminate" | "addEventListener">;

/** The default export of each game's bot module. */
export interface BotEntry {
  gameId: string;
  /** A new module worker running the game's worker file. */
  spawnWorker?(): BotWorker;
  /** Loads the strategy on the page, for when the worker is not to be had. */
  decide(): Promise<DecideNow>;
}

/**
 * Builds a game's bot module. The worker's address must stand in the game's own file for the
 * bundler to see it:
 *
 *     export default defineBot(
 *       "hex",
 *       () => new Worker(new URL("./worker.ts", import.meta.url), { type: "module" }),
 *       async () => (await import("./strategy")).strategy,
 *     );
 */
export function defineBot(
  gameId: string,
  spawnWorker: () => BotWorker,
  loadStrategy: () => Promise<BotStrategy>,
): BotEntry {
  return {
    gameId,
    spawnWorker,
    async decide() {
      const strategy = await loadStrategy();
      return (request) => decide(strategy, request);
    },
  };
}
