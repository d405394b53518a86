import { useCallback } from "react";
import { paths } from "@/catalog/paths";
import { preloadGameNow } from "@/catalog/preloadGame";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import type { LiveMatch } from "./liveMatch";
import type { WatchList, WatchOrigin } from "./watchState";

/** Returns a function that opens a match as a spectator. */
export function useWatchTable() {
  const navigate = useAppNavigate();
  return useCallback(
    (
      { matchId, gameId }: Pick<LiveMatch, "matchId" | "gameId">,
      watchOrigin: WatchOrigin,
      watchList?: WatchList,
    ) => {
      // Preloads the game, because the screen knows it only after loading the match.
      preloadGameNow(gameId);
      navigate(paths.watch(matchId), {
        state: { watchOrigin, ...(watchList && { watchList }) },
      });
    },
    [navigate],
  );
}
