import { paths, routePatterns } from "@/catalog/paths";
import { lazyWithPreload } from "@/core/late/lazyLoad";
import HomeScreen from "@/home/HomeScreen";
import { withTexts } from "@/i18n/texts";
import type { Screen } from "../boot/LateScreen";
import type { TabId } from "../navigation/tabs";
import type { ScreenRoute } from "./RouteSwitch";
import { SoloLibrary } from "./SoloLibrary";
import { tableScreen } from "./tableScreen";

/* Screens that open without a network: every build has all that they ask for kept on the device. */

export const GamesTab = lazyWithPreload(() => import("@/library/list/GamesTab"));
const AllianceLandingPage = lazyWithPreload(
  withTexts(() => import("@/social/alliance/landing/AllianceLandingPage"), "alliance"),
);
const LeaderboardsPage = lazyWithPreload(
  withTexts(
    () => import("@/profile/rankings/LeaderboardsPage"),
    "leaderboard",
    "alliance",
    "damavand",
    "seasons",
    "events",
    "friends",
    "games",
  ),
);
const SETTINGS_TEXTS = [
  "settings",
  "auth",
  "profile",
  "support",
  "friends",
  "moderation",
  "matchSheets",
];
const SettingsPage = lazyWithPreload(
  withTexts(() => import("@/profile/settings/SettingsPage"), ...SETTINGS_TEXTS),
);
const SettingsSectionPage = lazyWithPreload(
  withTexts(() => import("@/profile/settings/SettingsSectionPage"), ...SETTINGS_TEXTS),
);
const ProfileEditPage = lazyWithPreload(
  withTexts(() => import("@/profile/edit/ProfileEditPage"), "profile", "auth"),
);
const OwnProfilePage = lazyWithPreload(
  withTexts(
    () => import("@/profile/own/OwnProfilePage"),
    "profile",
    "leaderboard",
    "damavand",
    "friends",
    "chat",
    "party",
    "alliance",
    "home",
  ),
);
const BotTable = tableScreen(() => import("@/match/screen/GameBotRoute"));
const LocalTable = tableScreen(withTexts(() => import("@/match/screen/GameLocalRoute"), "handoff"));
const SoloTable = tableScreen(
  withTexts(() => import("@/match/solo/GameSoloRoute"), "solo", "matchSheets"),
);

/** Screens that whoever looks at a game will ask for next. */
export const tableScreens = [BotTable, LocalTable, SoloTable];

/** The screens that stay alive behind the others; their paths stand with the tabs. */
export const tabScreens: Record<TabId, Screen> = {
  home: HomeScreen,
  play: GamesTab,
  alliances: AllianceLandingPage,
  rankings: LeaderboardsPage,
};

/** Screens inside the frame that show and take what they can without the server. */
export const keptRoutes: readonly ScreenRoute[] = [
  { pattern: paths.settings, screen: SettingsPage },
  { pattern: routePatterns.settingsSection, screen: SettingsSectionPage },
  { pattern: paths.editProfile, screen: ProfileEditPage },
  { pattern: paths.profile, screen: OwnProfilePage },
];

/** Games on this device: they need neither the server nor what stands around the screens. */
export const deviceRoutes: readonly ScreenRoute[] = [
  { pattern: paths.solo, screen: SoloLibrary },
  { pattern: routePatterns.gameSolo, screen: SoloTable },
  { pattern: routePatterns.gameBot, screen: BotTable },
  { pattern: routePatterns.gameBotCount, screen: BotTable },
  { pattern: routePatterns.gameBotLevel, screen: BotTable },
  { pattern: routePatterns.gameLocal, screen: LocalTable },
];
