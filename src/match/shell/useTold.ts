import { useLayoutEffect, useRef } from "react";

/**
 * What the frame around a board says of the game: first the board comes to rest, then seats, status and
 * result follow, all at once. While it is busy, this answers what was said before, and reads nothing: the
 * frames in which a board moves have no time for it.
 */
export function useTold<Facts>(read: () => Facts, busy: boolean, matchId: string): Facts {
  const told = useRef<{ matchId: string; facts: Facts } | null>(null);
  const before = busy && told.current?.matchId === matchId ? told.current : null;
  const now = before ?? { matchId, facts: read() };
  useLayoutEffect(() => {
    told.current = now;
  });
  return now.facts;
}
