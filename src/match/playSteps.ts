import { createListeners } from "@/core/store";

export type PlayMode = "online" | "bot" | "local" | "solo";

/** A step on the player's way into a game, through it or out of it. */
export interface PlayStep {
  step:
    | "loading"
    /** The table is ready, `ms` after it was requested. */
    | "ready"
    /** The table failed to load; `reason` says why. */
    | "failed"
    /** The first move was accepted, `ms` after the table was ready. */
    | "moved"
    /** The page was hidden for `ms`. */
    | "away"
    | "ended"
    | "again"
    | "left";
  gameId: string;
  mode: PlayMode;
  ms?: number;
  reason?: string;
}

/** Tables report their steps here, for analytics. */
export const playSteps = createListeners<PlayStep>();
