import { useCallback } from "react";
import { useAppNavigate } from "@/account/navigation/useAppNavigate";
import { paths } from "@/catalog/paths";
import type { LiveMatch } from "./liveMatches";
import type { WatchList, WatchOrigin } from "./watchState";

/** Opens the screen that watches a match. */
export function useWatchTable() {
  const navigate = useAppNavigate();
  return useCallback(
    ({ matchId }: Pick<LiveMatch, "matchId">, watchOrigin: WatchOrigin, watchList?: WatchList) =>
      navigate(paths.watch(matchId), {
        state: { watchOrigin, ...(watchList && { watchList }) },
      }),
    [navigate],
  );
}
