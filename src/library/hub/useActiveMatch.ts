import { useEffect, useState } from "react";
import { type ActiveMatch, findActiveMatch } from "@/catalog/online/activeMatch";

/** The online match of this game that the player can go back to. */
export function useActiveMatch(gameId: string, enabled: boolean): ActiveMatch | null {
  const [match, setMatch] = useState<ActiveMatch | null>(null);
  useEffect(() => {
    if (!enabled) return;
    let wanted = true;
    void findActiveMatch(gameId).then((found) => {
      if (wanted) setMatch(found);
    });
    return () => {
      wanted = false;
      setMatch(null);
    };
  }, [gameId, enabled]);
  return match;
}
