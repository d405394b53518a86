import { useEffect, useState } from "react";
import { useGames } from "@/catalog/online/useGames";
import { unlessHidden } from "@/core/appActivity";
import { repeat, systemClock } from "@/core/clock";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import type { WatchList } from "@/social/watching/watchState";
import { canShowGame } from "../live/canShowGame";
import { findNextWatch, type NextWatch } from "./findNextWatch";
import type { WatchPhase } from "./watchedMatch";

/** What is found early may be over by the time it is wanted. */
const RENEW_MS = 60_000;

/** The match to offer after this one; null while none is known. */
export function useNextWatch(
  matchId: string,
  list: WatchList | null,
  phase: WatchPhase,
): NextWatch | null {
  const { byId } = useGames();
  const [next, setNext] = useState<NextWatch | null>(null);
  const wanted = phase !== "failed" && byId.size > 0;
  // It is looked for while the table loads: a button that came later would make the board smaller.
  const stage = phase === "loading" ? "live" : phase;

  useEffect(() => {
    if (!wanted) return;
    const searches = createAnswerOrder();
    const search = async () => {
      const isNews = searches.ask();
      const found = await findNextWatch({
        matchId,
        list,
        isKnownGame: (game) => byId.has(game) && canShowGame(game),
      });
      // A search without a result may also have failed, and what was found before still stands. Not
      // so when this match was closed: all others may have been closed with it.
      if (isNews(found !== null) && (found || stage === "closed")) setNext(found);
    };
    void search();
    const stop = repeat(systemClock, RENEW_MS, unlessHidden(search));
    return () => {
      stop();
      searches.renew();
    };
  }, [wanted, stage, matchId, list, byId]);
  return next;
}
