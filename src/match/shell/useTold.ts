import { useRef } from "react";

/**
 * What the frame around a board says of the game: first the board comes to rest, then seats, status and
 * result follow, all at once. While it is busy, this answers what was said before, and reads nothing: the
 * frames in which a board moves have no time for it.
 */
export function useTold<Facts>(read: () => Facts, busy: boolean, matchId: string): Facts {
  const told = useRef<{ matchId: string; facts: Facts } | null>(null);
  if (busy && told.current?.matchId === matchId) return told.current.facts;
  told.current = { matchId, facts: read() };
  return told.current.facts;
}
