/*
 * Supplies the settings and profile routes that LaterRoutes puts before those of laterScreens, and
 * the loaders of two tab screens. firstOfflineScreens reaches those loaders through a dynamic
 * import of this module. A static import there would pull this list into the first download.
 */
import { OFFLINE_PATTERNS, paths, routePatterns } from "@/catalog/paths";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { withTexts } from "@/i18n/texts";
import type { Screen } from "../boot/LateScreen";
import type { ScreenRoute } from "./RouteSwitch";

/*
 * Screens that work offline but are rarely opened first. They are in a separate file because one
 * list of all screens would add 2 KB to the first download.
 */

const SettingsPage = lazyWithPreload(
  withTexts(
    () => import("@/profile/settings/SettingsPage"),
    "settings",
    "profile",
    "auth",
    "sheets",
  ),
);

const SettingsSectionPage = lazyWithPreload(
  withTexts(
    () => import("@/profile/settings/SettingsSectionPage"),
    "settings",
    "auth",
    "profile",
    "support",
    "friends",
    "moderation",
    "sheets",
  ),
);

const ProfileEditPage = lazyWithPreload(
  withTexts(() => import("@/profile/edit/ProfileEditPage"), "profile"),
);

const OwnProfilePage = lazyWithPreload(
  withTexts(
    () => import("@/profile/own/OwnProfilePage"),
    "profile",
    "notifications",
    "activity",
    "leaderboard",
    "damavand",
    "friends",
    "chat",
    "party",
    "alliance",
    "landing",
    "economy",
  ),
);

/**
 * A pattern added to OFFLINE_PATTERNS needs an entry here, otherwise its route has no screen and
 * RouteScreens renders nothing for it.
 */
const SCREENS: Record<(typeof OFFLINE_PATTERNS)[number], Screen> = {
  [paths.settings]: SettingsPage,
  [routePatterns.settingsSection]: SettingsSectionPage,
  [paths.editProfile]: ProfileEditPage,
  [paths.profile]: OwnProfilePage,
};

/**
 * Built from the pattern list, so the routes can't contain a path that OFFLINE_PATTERNS lacks.
 */
export const laterOfflineRoutes: readonly ScreenRoute[] = OFFLINE_PATTERNS.map((pattern) => ({
  pattern,
  screen: SCREENS[pattern],
}));

/* Tabs that are rarely opened first. */

export const loadAlliances = withTexts(
  () => import("@/social/alliance/landing/AllianceLandingPage"),
  "alliance",
);

/**
 * A plain loader, not a component: firstOfflineScreens calls it inside its own lazyWithPreload,
 * which makes the tab's screen.
 */
export const loadRankings = withTexts(
  () => import("@/profile/rankings/LeaderboardsPage"),
  "leaderboard",
  "alliance",
  "damavand",
  "seasons",
  "activity",
  "friends",
);
