import { useEffect, useState, useSyncExternalStore } from "react";
import { SettingsProvider } from "@/account/settings/SettingsProvider";
import { lateJourney } from "@/analytics/lateJourney";
import { documentRouteOf, paths } from "@/catalog/paths";
import { systemClock } from "@/core/clock";
import { lazyWithPreload, loadWithRetries } from "@/core/defer/lazyLoad";
import { whenIdle } from "@/core/defer/whenIdle";
import { isInstalledApp, subscribeInstalled } from "@/core/native/nativeShell";
import { useUpdateState } from "@/core/update/useUpdate";
import { applyLanguage, storedLanguage } from "@/i18n/language";
import { useTranslation } from "@/i18n/useTranslation";
import { loadDocument, loadLanding } from "@/site/loadPages";
import { LoginScreen } from "../login/lateLogin";
import { BootLoader } from "./BootLoader";
import { LateScreen } from "./LateScreen";
import { NativeUpdateStarter } from "./NativeUpdateStarter";
import { PortraitGate } from "./PortraitGate";
import { startRoute, WebWatchers } from "./startUp";

const App = lazyWithPreload(() => import("../App"));

const PublicPage = lazyWithPreload(loadDocument);
const LandingPage = lazyWithPreload(loadLanding);

interface RootChooserProps {
  /** Path of the first screen, or of a document. */
  initialRoute: string;
  /** The page starts as the landing page. */
  publicRoot: boolean;
}

/**
 * Loads what the page starts with, before React renders it: a visible fallback would stay for a
 * while.
 */
export async function fetchRoot({ initialRoute, publicRoot }: RootChooserProps): Promise<void> {
  if (documentRouteOf(initialRoute)) return PublicPage.fetch();
  if (publicRoot) {
    // The static page stays until its script has loaded; it records presses.
    await loadWithRetries(loadLanding, systemClock);
    return LandingPage.fetch();
  }
  await Promise.all([App.fetch(), initialRoute === paths.login && LoginScreen.fetch()]);
}

/** Renders a document, the landing page until the visitor starts to play, or the application. */
export function RootChooser({ initialRoute, publicRoot }: RootChooserProps) {
  const installed = useSyncExternalStore(subscribeInstalled, isInstalledApp, isInstalledApp);
  const [route, setRoute] = useState(publicRoot ? null : initialRoute);
  if (documentRouteOf(initialRoute)) return <Document address={initialRoute} />;
  if (route === null && !installed) return <Landing onPlay={setRoute} />;
  return (
    <PortraitGate>
      <AppTitle />
      <UpdateLoader />
      <LateScreen screen={App} loader={<BootLoader />} isApp>
        <App initialRoute={route ?? startRoute()} />
        <NativeUpdateStarter />
      </LateScreen>
      <WebWatchers />
    </PortraitGate>
  );
}

/** The static page from the server, shown until the script has loaded. */
const sentPage = globalThis.document?.querySelector(".landing");

function Document({ address }: { address: string }) {
  return (
    <LateScreen
      screen={PublicPage}
      loader={sentPage ? <div ref={(place) => place?.append(sentPage)} /> : <BootLoader />}
    >
      <PublicPage address={address} />
      <NativeUpdateStarter />
    </LateScreen>
  );
}

/**
 * There must be no `Suspense` around the landing page, because React hydrates its static markup.
 */
function Landing({ onPlay }: { onPlay: (route: string) => void }) {
  // Preloads the application.
  useEffect(() => {
    void App.fetch();
    return whenIdle(LoginScreen.preload);
  }, []);

  async function play(gameId?: string): Promise<void> {
    lateJourney.use((journey) => journey.markLanding());
    await applyLanguage(storedLanguage());
    document.documentElement.dataset.skipLanding = "true";
    // Keeps the query, which may contain a campaign that isn't stored yet.
    history.replaceState(history.state, "", location.search || paths.home);
    window.scrollTo({ top: 0, left: 0, behavior: "instant" });
    onPlay(gameId ? paths.game.hub(gameId) : startRoute());
  }

  return (
    <SettingsProvider deviceOnly locale="fa">
      <LandingPage onPlay={play} />
    </SettingsProvider>
  );
}

/** Sets the title. The application's screens aren't indexed and can't be zoomed. */
function AppTitle() {
  const { t } = useTranslation();
  const name = t("app.name");
  useEffect(forbidZoom, []);
  useEffect(() => {
    document.title = name;
    document.querySelector('link[rel="canonical"]')?.remove();
    if (document.querySelector('meta[name="robots"]')) return;
    const robots = Object.assign(document.createElement("meta"), {
      name: "robots",
      content: "noindex",
    });
    document.head.append(robots);
    return () => robots.remove();
  }, [name]);
  return null;
}

/** Static pages allow zooming, but on a board two fingers belong to the game. */
function forbidZoom(): void {
  const viewport = document.querySelector<HTMLMetaElement>('meta[name="viewport"]');
  if (!viewport || viewport.content.includes("user-scalable")) return;
  viewport.content += ", maximum-scale=1, user-scalable=no";
}

function UpdateLoader() {
  return useUpdateState() === "applying" && <BootLoader mode="update" />;
}
