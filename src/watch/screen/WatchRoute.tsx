import { useState } from "react";
import { paths } from "@/catalog/paths";
import { Redirect } from "@/navigation/Redirect";
import { useAppLocation, useRouteParams } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { readWatchState, type WatchState } from "@/social/watching/watchState";
import { WatchScreen } from "./WatchScreen";

export default function WatchRoute() {
  const { matchId } = useRouteParams();
  // Remounts for each match, so that no state of the previous one is shown.
  return matchId ? <WatchMatch key={matchId} matchId={matchId} /> : <Redirect to={paths.home} />;
}

function WatchMatch({ matchId }: { matchId: string }) {
  const { state } = useAppLocation();
  const [{ watchOrigin, watchList }] = useState(() => readWatchState(state));
  const navigate = useAppNavigate();
  const goBack = useGoBack(paths.home);
  return (
    <WatchScreen
      matchId={matchId}
      origin={watchOrigin}
      list={watchList}
      onExit={goBack}
      onChangeGame={() => navigate(paths.games, { replace: true })}
      onWatchNext={(next) =>
        navigate(paths.watch(next), {
          replace: true,
          state: {
            watchOrigin: "next",
            ...(watchList && { watchList }),
          } satisfies Partial<WatchState>,
        })
      }
      onPlayGame={(gameId) => navigate(paths.game.hub(gameId))}
      onAllGames={() => navigate(paths.games)}
    />
  );
}
