/*
 * Defines the settings and profile screens as lazily loaded components and pairs them with their
 * patterns. The patterns come from KEPT_PATTERNS, and keptRoutes looks up the screen for each, so
 * a pattern and its screen meet only in SCREENS.
 */
import { paths, routePatterns } from "@/catalog/paths";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { withTexts } from "@/i18n/texts";
import type { Screen } from "../boot/LateScreen";
import { KEPT_PATTERNS } from "./offlineScreens";
import type { ScreenRoute } from "./RouteSwitch";

/* Screens that open without a network, like those of `offlineScreens.ts`, but that nobody begins with. */

const SettingsPage = lazyWithPreload(
  withTexts(
    () => import("@/profile/settings/SettingsPage"),
    "settings",
    "profile",
    "auth",
    "matchSheets",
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
    "matchSheets",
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
    "events",
    "leaderboard",
    "damavand",
    "friends",
    "chat",
    "party",
    "alliance",
    "home",
    "economy",
  ),
);

/**
 * Keyed by the patterns' own type, so with literal types the compiler reports a pattern that has
 * no screen here.
 */
const SCREENS: Record<(typeof KEPT_PATTERNS)[number], Screen> = {
  [paths.settings]: SettingsPage,
  [routePatterns.settingsSection]: SettingsSectionPage,
  [paths.editProfile]: ProfileEditPage,
  [paths.profile]: OwnProfilePage,
};

/**
 * Keeps the order of KEPT_PATTERNS. findRoute takes the earlier of two matches that have equally
 * many open segments.
 */
export const keptRoutes: readonly ScreenRoute[] = KEPT_PATTERNS.map((pattern) => ({
  pattern,
  screen: SCREENS[pattern],
}));
