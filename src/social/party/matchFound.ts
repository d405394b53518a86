import { createListeners } from "@/core/store";

/** The server has seated the player at a table. */
export interface MatchFound {
  matchId: string;
  gameId: string;
}

const found = createListeners<MatchFound>();

/** Tells whoever is on the page; called with every `.match.found` of the player's channel. */
export const announceMatchFound = found.tell;

/** Answers how to stop listening. */
export const onMatchFound = found.add;
