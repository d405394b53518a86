import { decide } from "./decide";
import type { BotDecision, BotRequest, BotStrategy } from "./strategy";

export type DecideNow = (request: BotRequest) => BotDecision;

export type BotWorker = Pick<Worker, "postMessage" | "terminate" | "addEventListener">;

/** The default export of each game's bot module. */
export interface BotEntry {
  gameId: string;
  /** Starts a worker that runs the game's `worker.ts`. */
  spawnWorker?(): BotWorker;
  /** Loads the strategy on the page, as a fallback for the worker. */
  decide(): Promise<DecideNow>;
}

/**
 * Creates a game's bot module. The bundler finds the worker only if its URL is written in the
 * game's own file:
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
