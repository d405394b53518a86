import { useEffect } from "react";
import { useGameProfile } from "@/catalog/online/useGames";
import { preloadGameWhenIdle } from "@/catalog/preloadGame";
import { hasSlowConnection, savesData } from "@/core/connection/goodConnection";
import { fetchLateModules } from "@/core/defer/lateModule";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { whenIdle } from "@/core/defer/whenIdle";
import { useSessionToken } from "@/core/session/useSession";
import { useLanguage } from "@/i18n/useFormats";
import { useAppLocation } from "@/navigation/router";
import { fetchArtwork } from "@/ui/artwork/useArtwork";
import { LateScreen } from "../boot/LateScreen";
import { AppFrame } from "../frame/AppFrame";
import { LaunchSplash } from "../frame/LaunchSplash";
import { GuestGateSheet } from "../gates/GuestGateProvider";
import { ScreenViewport } from "../navigation/ScreenViewport";
import { TabScreenHost } from "../navigation/TabScreenHost";
import { tabAtRoot } from "../navigation/tabs";
import { tableScreens, tabScreens } from "./firstOfflineScreens";
import { friendScreens, mainRoutes, nextScreens } from "./firstScreens";
import { RouteLoader } from "./RouteLoader";
import { RouteSwitch } from "./RouteSwitch";

const LaterRoutes = lazyWithPreload(() => import("./LaterRoutes"));

/** All screens except the sign-in and the tables on this device. */
export function MainRoutes() {
  const tab = tabAtRoot(useAppLocation().pathname);
  const gameId = useOpenGameId();
  const language = useLanguage();
  const game = useGameProfile(gameId);
  // The player is likely to open a table next.
  useEffect(() => {
    if (!gameId) return;
    preloadGameWhenIdle(gameId);
    // Load the game's page first, even while the launch screen covers it, and then the tables. This
    // includes slow connections, because there a table would take longest.
    void Promise.all(nextScreens.map((screen) => screen.fetch())).then(() => {
      if (!savesData()) void fetchTables();
    });
  }, [gameId]);

  const loader = (
    <RouteLoader artwork={game?.presentation.artwork} gameName={game?.names[language]} />
  );
  return (
    <LaunchSplash screen={tab ? tabScreens[tab] : undefined}>
      <FetchAhead />
      <AppFrame>
        <ScreenViewport>
          <TabScreenHost screens={tabScreens} loader={loader}>
            <RouteSwitch routes={mainRoutes} loader={loader}>
              <LateScreen screen={LaterRoutes} loader={loader}>
                <LaterRoutes loader={loader} />
              </LateScreen>
            </RouteSwitch>
          </TabScreenHost>
        </ScreenViewport>
      </AppFrame>
    </LaunchSplash>
  );
}

/** Returns the game id in the path, which can be unknown. */
function useOpenGameId(): string | null {
  const { pathname } = useAppLocation();
  return /^\/g\/([^/]+)/.exec(pathname)?.[1] ?? null;
}

/** Preloads what is likely needed next, once the first screen is usable. */
function FetchAhead() {
  const signedIn = useSessionToken() !== null;
  useEffect(() => {
    return whenIdle(async () => {
      preloadAll([...nextScreens, LaterRoutes]);
      // On slow connections, the first game has the longest loading time, so it comes first.
      if (hasSlowConnection() && !savesData()) await fetchTables();
      fetchArtwork();
      if (signedIn) preloadAll(friendScreens);
      else GuestGateSheet.preload();
      for (const screen of Object.values(tabScreens)) screen.preload?.();
      void fetchLateModules();
    });
  }, [signedIn]);
  return null;
}

/**
 * Sequentially: the first one contains the code that all tables share, and may be needed already.
 */
async function fetchTables(): Promise<void> {
  for (const screen of tableScreens) await screen.fetch();
}

function preloadAll(screens: readonly { preload(): void }[]): void {
  for (const screen of screens) screen.preload();
}
