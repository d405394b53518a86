import { useCallback, useEffect, useRef, useState } from "react";
import { useLookAgain } from "@/core/useLookAgain";
import { type ActiveMatch, askForActiveMatch } from "@/match/online/activeMatch";

/** The online match of this game that the player can go back to, for as long as it runs. */
export function useActiveMatch(gameId: string, enabled: boolean): ActiveMatch | null {
  const [match, setMatch] = useState<ActiveMatch | null>(null);
  const asked = useRef(0);
  const look = useCallback(() => {
    asked.current += 1;
    const number = asked.current;
    void askForActiveMatch(gameId).then((found) => {
      if (found.answered && number === asked.current) setMatch(found.match);
    });
  }, [gameId]);

  useEffect(() => {
    if (!enabled) return;
    look();
    return () => {
      asked.current += 1;
      setMatch(null);
    };
  }, [look, enabled]);
  useLookAgain(match !== null, look);
  return match;
}
