import { useEffect, useState } from "react";
import { useGames } from "@/catalog/online/useGames";
import { useAppActive } from "@/core/appActivity";
import { repeat, systemClock } from "@/core/clock";
import { CACHE_FRESH_MS } from "@/core/requests/readCache";
import type { LiveMatch } from "@/social/watching/liveMatch";
import { useWatchableMatches } from "@/social/watching/watchable";
import {
  cachedLiveHome,
  fetchLiveHome,
  keepLiveOrder,
  withFriendGames,
} from "@/watch/live/liveMatches";
import { isPresentable } from "@/watch/live/liveSections";

const HOME_LIVE_MAX = 6;
const READ_MS = 30_000;
const NONE: readonly LiveMatch[] = [];

/** A few live matches, those of friends first. */
export function useHomeLive(): readonly LiveMatch[] {
  const tables = useLiveTables();
  const { matches } = useWatchableMatches();
  const { byId } = useGames();
  return withFriendGames(tables, matches, null)
    .filter((table) => byId.has(table.gameId) && isPresentable(table))
    .slice(0, HOME_LIVE_MAX);
}

/** The server's selection, reloaded periodically while the page is visible. */
function useLiveTables(): readonly LiveMatch[] {
  const [tables, setTables] = useState(() => cachedLiveHome() ?? NONE);
  const active = useAppActive();
  useEffect(() => {
    if (!active) return;
    let wanted = true;
    let reading = false;
    async function read(freshMs = 0): Promise<void> {
      if (reading) return;
      reading = true;
      const next = await fetchLiveHome(freshMs);
      reading = false;
      if (wanted) setTables((shown) => (next ? keepLiveOrder(shown, next) : NONE));
    }
    void read(CACHE_FRESH_MS);
    const stop = repeat(systemClock, READ_MS, read);
    return () => {
      wanted = false;
      stop();
    };
  }, [active]);
  return tables;
}
