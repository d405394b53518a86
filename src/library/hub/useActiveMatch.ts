/*
 * Asks for an unfinished match when enabled, and keeps checking only while one is known. Disabling
 * it or changing the game outdates pending requests and clears the match.
 */
import { useCallback, useEffect, useState } from "react";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { useRepeatedCheck } from "@/core/useRepeatedCheck";
import { type ActiveMatch, askForActiveMatch } from "@/match/online/activeMatch";

/** The player's unfinished online match of this game, if any. */
export function useActiveMatch(gameId: string, enabled: boolean): ActiveMatch | null {
  const [match, setMatch] = useState<ActiveMatch | null>(null);
  // Created once per mounted component, so its requests share one order.
  const [looks] = useState(createAnswerOrder);
  const look = useCallback(() => {
    const isUsable = looks.begin();
    void askForActiveMatch(gameId).then(({ answered, match: found }) => {
      // An unanswered request leaves the last known match in place.
      if (isUsable(answered) && answered) setMatch(found);
    });
  }, [gameId, looks]);

  useEffect(() => {
    if (!enabled) return;
    look();
    return () => {
      looks.outdateAll();
      setMatch(null);
    };
  }, [look, looks, enabled]);
  useRepeatedCheck(match !== null, look);
  return match;
}
