/*
 * Mounts the catalog's screens under the app's own router, outside the full application. The
 * address chooses the state: `at` sets the first route, and `offline` makes the screens believe
 * that there is no connection.
 */
import "@/ui/styles/main.css";
import { lazy, Suspense } from "react";
import { createRoot } from "react-dom/client";
import { AppRouter } from "@/app/navigation/AppRouter";
import { RouteSwitch } from "@/app/routes/RouteSwitch";
import GamesTab from "@/catalog/library/GamesTab";
import { FakeHub, FakeLibrary } from "./fake";
import { GamesProvider } from "@/catalog/online/GamesProvider";
import { ConnectivityContext } from "@/core/connectivityContext";
import { languageReady } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";

// Both waits come before the first render, so the screens find the language and their texts ready.
await languageReady;
await loadTexts("games", "gameCards", "tables", "match");
const query = new URLSearchParams(location.search);
const routes = [
  { pattern: "/fake", screen: FakeLibrary },
  { pattern: "/fakehub/:gameId", screen: FakeHub },
  { pattern: "/games", screen: GamesTab },
  { pattern: "/device", screen: lazy(() => import("@/catalog/library/DeviceLibrary")) },
  { pattern: "/g/:gameId", screen: lazy(() => import("@/catalog/hub/GameHubRoute")) },
];
/**
 * This object never changes while the page is open, and `retry` does nothing, so an offline page
 * stays offline until it is loaded with another address.
 */
const connection = { offline: query.has("offline"), probing: false, retry() {} };
createRoot(document.getElementById("root")!).render(
  <ConnectivityContext value={connection}>
    <AppRouter initialRoute={query.get("at") ?? "/games"}>
      <GamesProvider>
        <Suspense fallback={<p>…</p>}>
          <RouteSwitch routes={routes} loader={<p>loading</p>}>
            nowhere
          </RouteSwitch>
        </Suspense>
      </GamesProvider>
    </AppRouter>
  </ConnectivityContext>,
);
