import { useEffect, useEffectEvent, useState } from "react";
import { invalidateLiveLists } from "@/core/requests/readCache";
import { namedSeats } from "@/match/online/useOnlinePlay";
import { hostPlayers } from "@/match/screen/roster";
import type { WatchOrigin } from "@/social/watching/watchState";
import { recentlyWatched } from "./recentlyWatched";
import { openWatchedMatch, type WatchedMatch, type WatchPhase } from "./watchedMatch";

/** Follows a match while the screen is mounted. Null in the first render. */
export function useWatchedMatch(
  matchId: string,
  origin: WatchOrigin,
  onExit: () => void,
): WatchedMatch | null {
  const exit = useEffectEvent(onExit);
  const [watched, setWatched] = useState<WatchedMatch | null>(null);

  useEffect(() => {
    recentlyWatched.remember(matchId);
    const opened = openWatchedMatch({
      matchId,
      origin,
      players: (roster) => hostPlayers(namedSeats(roster)),
      onExit: () => exit(),
    });
    setWatched(opened);
    return () => opened.leave();
  }, [matchId, origin]);
  return watched;
}

/** Invalidates cached lists of matches, which would show this one as it was. */
export function useFreshLists(phase: WatchPhase): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: every change of the phase outdates the lists.
  useEffect(() => {
    invalidateLiveLists();
    return invalidateLiveLists;
  }, [phase]);
}
