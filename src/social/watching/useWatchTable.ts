import { useCallback } from "react";
import { paths } from "@/catalog/paths";
import { preloadGameNow } from "@/catalog/preloadGame";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import type { LiveMatch } from "./liveMatch";
import type { WatchList, WatchOrigin } from "./watchState";

/** Opens the screen that watches a match. */
export function useWatchTable() {
  const navigate = useAppNavigate();
  return useCallback(
    (
      { matchId, gameId }: Pick<LiveMatch, "matchId" | "gameId">,
      watchOrigin: WatchOrigin,
      watchList?: WatchList,
    ) => {
      // The screen learns which game it shows only when it has read the match.
      preloadGameNow(gameId);
      navigate(paths.watch(matchId), {
        state: { watchOrigin, ...(watchList && { watchList }) },
      });
    },
    [navigate],
  );
}
