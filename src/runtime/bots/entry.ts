import type { BotDecision, BotRequest, BotStrategy } from "./strategy";

/** Answers a request at once, on whatever thread it runs. */
export type DecideNow = (request: BotRequest) => BotDecision;

/** The default export of each game's bot module. */
export interface BotEntry {
  gameId: string;
  /** A new module worker running the game's worker file. */
  spawnWorker?(): Worker;
  /** Loads the strategy on the page, for when the worker is not to be had. */
  decide(): Promise<DecideNow>;
}

export type LoadStrategy = () => Promise<BotStrategy>;
