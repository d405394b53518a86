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

/** The screens inside the frame. */
export function MainRoutes() {
  const tab = tabAtRoot(useAppLocation().pathname);
  const gameId = useOpenGameId();
  const language = useLanguage();
  const game = useGameProfile(gameId);
  // Who looks at a game is likely to play it.
  useEffect(() => {
    if (!gameId) return;
    preloadGameWhenIdle(gameId);
    // Its page comes first, also while the launch screen still hides it; then the table, on a slow
    // line too: it is then that a table would keep them waiting.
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

/** The game whose screens the player is on, whether or not there is such a game. */
function useOpenGameId(): string | null {
  const { pathname } = useAppLocation();
  return /^\/g\/([^/]+)/.exec(pathname)?.[1] ?? null;
}

/** Fetches what is likely to be asked for next, from when the first screen can be used. */
function FetchAhead() {
  const signedIn = useSessionToken() !== null;
  useEffect(() => {
    return whenIdle(async () => {
      preloadAll([...nextScreens, LaterRoutes]);
      // There the first game is the longest wait, and all else can come after it.
      if (hasSlowConnection() && !savesData()) await fetchTables();
      fetchArtwork();
      if (signedIn) preloadAll(friendScreens);
      else GuestGateSheet.preload();
      void fetchLateModules();
    });
  }, [signedIn]);
  return null;
}

/** One after the other: the first brings what all tables need, and may be pressed for already. */
async function fetchTables(): Promise<void> {
  for (const screen of tableScreens) await screen.fetch();
}

function preloadAll(screens: readonly { preload(): void }[]): void {
  for (const screen of screens) screen.preload();
}
