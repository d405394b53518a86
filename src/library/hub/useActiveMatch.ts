import { useCallback, useEffect, useState } from "react";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { useLookAgain } from "@/core/useLookAgain";
import { type ActiveMatch, askForActiveMatch } from "@/match/online/activeMatch";

/** The player's unfinished online match of this game, if any. */
export function useActiveMatch(gameId: string, enabled: boolean): ActiveMatch | null {
  const [match, setMatch] = useState<ActiveMatch | null>(null);
  const [looks] = useState(createAnswerOrder);
  const look = useCallback(() => {
    const isNews = looks.ask();
    void askForActiveMatch(gameId).then(({ answered, match: found }) => {
      if (isNews(answered) && answered) setMatch(found);
    });
  }, [gameId, looks]);

  useEffect(() => {
    if (!enabled) return;
    look();
    return () => {
      looks.renew();
      setMatch(null);
    };
  }, [look, looks, enabled]);
  useLookAgain(match !== null, look);
  return match;
}
