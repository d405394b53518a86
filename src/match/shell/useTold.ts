import { useRef } from "react";

/**
 * What the frame around a board says of the game: first the board comes to rest, then seats, status and
 * result follow, all at once. While it is busy, this answers what was said before.
 */
export function useTold<Facts>(latest: Facts, busy: boolean, matchId: string): Facts {
  const told = useRef({ matchId, facts: latest });
  if (!busy || told.current.matchId !== matchId) told.current = { matchId, facts: latest };
  return told.current.facts;
}
