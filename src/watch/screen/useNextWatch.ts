import { useEffect, useState } from "react";
import { useGames } from "@/catalog/online/useGames";
import { unlessHidden } from "@/core/appActivity";
import { repeat, systemClock } from "@/core/clock";
import type { WatchList } from "../live/watchState";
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
  const wanted = phase !== "loading" && phase !== "failed" && byId.size > 0;

  // biome-ignore lint/correctness/useExhaustiveDependencies: another phase is a reason to look again.
  useEffect(() => {
    if (!wanted) return;
    let turn = 0;
    const search = async () => {
      turn += 1;
      const mine = turn;
      const found = await findNextWatch({ matchId, list, isKnownGame: (game) => byId.has(game) });
      // A search without a result may also have failed.
      if (mine === turn && found) setNext(found);
    };
    void search();
    const stop = repeat(systemClock, RENEW_MS, unlessHidden(search));
    return () => {
      stop();
      turn = -1;
    };
  }, [wanted, phase, matchId, list, byId]);
  return next;
}
