import { useEffect, useState } from "react";
import { isRecord } from "@/core/isRecord";
import { apiRequest } from "@/core/requests/request";

/** Whether the player has an unfinished online match of this game. */
export interface ActiveMatch {
  active: boolean;
  myTurn: boolean;
}

const NONE: ActiveMatch = { active: false, myTurn: false };

export function useActiveMatch(gameId: string, enabled: boolean): ActiveMatch {
  const [match, setMatch] = useState(NONE);
  useEffect(() => {
    if (!enabled) return;
    let wanted = true;
    const query = new URLSearchParams({ gameId });
    apiRequest(`/matches/active?${query}`).then(({ ok, data }) => {
      if (!wanted || !ok || !isRecord(data)) return;
      setMatch({ active: typeof data.matchId === "string", myTurn: data.myTurn === true });
    });
    return () => {
      wanted = false;
      setMatch(NONE);
    };
  }, [gameId, enabled]);
  return match;
}
