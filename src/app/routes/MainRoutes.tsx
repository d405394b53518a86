import { Suspense, useEffect } from "react";
import { useAppLocation } from "@/account/navigation/router";
import { useGameProfile } from "@/catalog/online/useGames";
import { preloadGameWhenIdle } from "@/catalog/preloadGame";
import { savesData } from "@/core/goodConnection";
import { fetchLateModules } from "@/core/lateModule";
import { lazyWithPreload } from "@/core/lazyLoad";
import { useSessionToken } from "@/core/useSession";
import { whenIdle } from "@/core/whenIdle";
import { useLanguage } from "@/i18n/useFormats";
import { fetchArtwork } from "@/ui/artwork/useArtwork";
import { AppFrame } from "../frame/AppFrame";
import { LaunchSplash } from "../frame/LaunchSplash";
import { GuestGateSheet } from "../gates/GuestGateProvider";
import { ScreenViewport } from "../navigation/ScreenViewport";
import { TabScreenHost } from "../navigation/TabScreenHost";
import { RouteLoader } from "./RouteLoader";
import { RouteSwitch } from "./RouteSwitch";
import { mainRoutes, nextScreens, tableScreens, tabScreens } from "./screens";

const NotFoundScreen = lazyWithPreload(() => import("./NotFoundScreen"));

/** The screens inside the frame. */
export function MainRoutes() {
  const gameId = useOpenGameId();
  const language = useLanguage();
  const game = useGameProfile(gameId);
  // Who looks at a game is likely to play it.
  useEffect(() => {
    if (!gameId) return;
    // Its page comes first, also while the launch screen still hides it.
    preloadAll(nextScreens);
    preloadGameWhenIdle(gameId);
    // On a slow line too: it is then that a table would keep them waiting.
    return whenIdle(() => {
      if (!savesData()) for (const screen of tableScreens) void screen.fetch();
    });
  }, [gameId]);

  const loader = (
    <RouteLoader artwork={game?.presentation.artwork} gameName={game?.names[language]} />
  );
  return (
    <LaunchSplash>
      <FetchAhead />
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

/** The game whose screens the player is on, whether or not there is such a game. */
function useOpenGameId(): string | null {
  const { pathname } = useAppLocation();
  return /^\/g\/([^/]+)/.exec(pathname)?.[1] ?? null;
}

/** Fetches what is likely to be asked for next, from when the first screen can be used. */
function FetchAhead() {
  const signedIn = useSessionToken() !== null;
  useEffect(() => {
    const next = signedIn ? nextScreens : [...nextScreens, GuestGateSheet];
    return whenIdle(() => {
      fetchArtwork();
      preloadAll(next);
      void fetchLateModules();
    });
  }, [signedIn]);
  return null;
}

function preloadAll(screens: readonly { preload(): void }[]): void {
  for (const screen of screens) screen.preload();
}
