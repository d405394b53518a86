import { createListeners } from "@/core/store";

/** The server has given the player a seat in a match. */
export interface MatchFound {
  matchId: string;
  gameId: string;
}

const found = createListeners<MatchFound>();

/** Call it with every `.match.found` event of the player's channel. */
export const announceMatchFound = found.notify;

/** Returns a function that unsubscribes. */
export const onMatchFound = found.add;
