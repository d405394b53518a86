import type { ComponentType } from "react";
import { paths, routePatterns } from "@/catalog/paths";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import HomeScreen from "@/home/HomeScreen";
import { withTexts } from "@/i18n/texts";
import type { Screen } from "../boot/LateScreen";
import type { TabId } from "../navigation/tabs";
import type { ScreenRoute } from "./RouteSwitch";
import { SoloLibrary } from "./SoloLibrary";

/* Screens that work offline. The build stores everything they import on the device. */

export const GamesTab = lazyWithPreload(
  withTexts(() => import("@/library/list/GamesTab"), "library"),
);
const AllianceLandingPage = lazyWithPreload(async () =>
  (await import("./laterOfflineScreens")).loadAlliances(),
);
const LeaderboardsPage = lazyWithPreload(async () =>
  (await import("./laterOfflineScreens")).loadRankings(),
);
const BotTable = tableScreen(withTexts(() => import("@/match/screen/GameBotRoute"), "match"));
const LocalTable = tableScreen(
  withTexts(() => import("@/match/screen/GameLocalRoute"), "match", "handoff"),
);
const SoloTable = tableScreen(
  withTexts(() => import("@/match/solo/GameSoloRoute"), "match", "solo", "sheets"),
);

/** Preloaded when the player looks at a game. */
export const tableScreens = [BotTable, LocalTable, SoloTable];

/** These screens stay mounted. Their paths are in `tabs.ts`. */
export const tabScreens: Record<TabId, Screen> = {
  home: HomeScreen,
  play: GamesTab,
  alliances: AllianceLandingPage,
  rankings: LeaderboardsPage,
};

/** Games on this device. They need neither the server nor the header and tab bar. */
export const deviceRoutes: readonly ScreenRoute[] = [
  { pattern: paths.solo, screen: SoloLibrary },
  { pattern: routePatterns.gameSolo, screen: SoloTable },
  { pattern: routePatterns.gameBot, screen: BotTable },
  { pattern: routePatterns.gameBotCount, screen: BotTable },
  { pattern: routePatterns.gameBotLevel, screen: BotTable },
  { pattern: routePatterns.gameLocal, screen: LocalTable },
];

/** Loads a table's screen together with the list of game modules, which it needs next. */
export function tableScreen(load: () => Promise<{ default: ComponentType }>) {
  return lazyWithPreload(async () => {
    const [module] = await Promise.all([load(), import("@/catalog/gameModules")]);
    return module;
  });
}
