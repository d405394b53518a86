import { Suspense, useEffect } from "react";
import { useAppLocation } from "@/account/navigation/router";
import { preloadGameWhenIdle } from "@/match/loader/preloadGame";
import { AppFrame } from "../frame/AppFrame";
import { LaunchSplash } from "../frame/LaunchSplash";
import { ScreenViewport } from "../navigation/ScreenViewport";
import { TabScreenHost } from "../navigation/TabScreenHost";
import { NotFoundScreen } from "./NotFoundScreen";
import { RouteLoader } from "./RouteLoader";
import { RouteSwitch } from "./RouteSwitch";
import { mainRoutes, tabScreens } from "./screens";

/** The screens inside the frame. */
export function MainRoutes() {
  usePreloadOpenGame();
  const loader = <RouteLoader />;
  return (
    <LaunchSplash>
      <AppFrame>
        <ScreenViewport>
          <Suspense fallback={loader}>
            <TabScreenHost screens={tabScreens}>
              <RouteSwitch routes={mainRoutes} loader={loader}>
                <NotFoundScreen />
              </RouteSwitch>
            </TabScreenHost>
          </Suspense>
        </ScreenViewport>
      </AppFrame>
    </LaunchSplash>
  );
}

/** Who looks at a game is likely to play it. */
function usePreloadOpenGame(): void {
  const { pathname } = useAppLocation();
  const gameId = /^\/g\/([^/]+)/.exec(pathname)?.[1];
  useEffect(() => {
    if (gameId) preloadGameWhenIdle(gameId);
  }, [gameId]);
}
