import { createListeners } from "@/core/store";

export type PlayMode = "online" | "bot" | "local" | "solo";

/** Something that happened on a player's way to a table, at it or away from it. */
export interface PlayStep {
  step:
    | "loading"
    /** The table stands; `ms` since it was asked for. */
    | "ready"
    /** No table came; `reason` says why. */
    | "failed"
    /** The first move was accepted; `ms` since the table stood. */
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

/** Tables tell here what happens at them; whoever counts steps listens. */
export const playSteps = createListeners<PlayStep>();
