import { useEffect, useState } from "react";
import { useGames } from "@/catalog/online/useGames";
import { unlessHidden } from "@/core/appActivity";
import { repeat, systemClock } from "@/core/clock";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import type { WatchList } from "@/social/watching/watchState";
import { canShowGame } from "../live/canShowGame";
import { findNextWatch, type NextWatch } from "./findNextWatch";
import type { WatchPhase } from "./watchedMatch";

/** Repeat the search if the result is older, because that match may be over. */
const RENEW_MS = 60_000;

/** The match to offer next, or null. */
export function useNextWatch(
  matchId: string,
  list: WatchList | null,
  phase: WatchPhase,
): NextWatch | null {
  const { byId } = useGames();
  const [next, setNext] = useState<NextWatch | null>(null);
  const wanted = phase !== "failed" && byId.size > 0;
  // Searches while the table loads, because a button that appears later would resize the board.
  const stage = phase === "loading" ? "live" : phase;

  useEffect(() => {
    if (!wanted) return;
    const searches = createAnswerOrder();
    const search = async () => {
      const isUsable = searches.begin();
      const found = await findNextWatch({
        matchId,
        list,
        isKnownGame: (game) => byId.has(game) && canShowGame(game),
      });
      // An empty result can also mean a failure, so the previous one stays. If this match was
      // closed, others may be too.
      if (isUsable(found !== null) && (found || stage === "closed")) setNext(found);
    };
    void search();
    const stop = repeat(systemClock, RENEW_MS, unlessHidden(search));
    return () => {
      stop();
      searches.outdateAll();
    };
  }, [wanted, stage, matchId, list, byId]);
  return next;
}
