import { paths, routePatterns } from "@/catalog/paths";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { withTexts } from "@/i18n/texts";
import { GamesTab, tableScreen } from "./firstOfflineScreens";
import type { ScreenRoute } from "./RouteSwitch";
import { DeviceLibrary } from "./SoloLibrary";

/*
 * Screens that need the server and are often opened by links. Other screens are in
 * `laterScreens.ts`, and those that work offline in `firstOfflineScreens.ts`.
 */

const GameHub = lazyWithPreload(
  withTexts(() => import("@/library/hub/GameHubRoute"), "play", "match", "activity"),
);

const OnlineTable = tableScreen(
  withTexts(
    () => import("@/match/online/GameMatchRoute"),
    "match",
    "online",
    "tables",
    "party",
    "play",
    "friends",
    "sheets",
  ),
);

const PartyPage = lazyWithPreload(
  withTexts(
    () => import("@/social/party/PartyPage"),
    "party",
    "friends",
    "chat",
    "play",
    "tables",
    "online",
  ),
);

const InviteLanding = lazyWithPreload(
  withTexts(
    () => import("@/social/invite/InviteLanding"),
    "friends",
    "party",
    "tables",
    "online",
    "play",
  ),
);

const InviteLink = lazyWithPreload(() => import("@/social/invite/InviteLink"));

/** Preloaded for players who are looking for a game. */
export const nextScreens = [GameHub, GamesTab, DeviceLibrary];

/** Preloaded for members, who often open them from the home screen. */
export const friendScreens = [InviteLanding, PartyPage];

/** Preloaded one after the other for visitors who follow a friend's invitation. */
export const invitedScreens = [InviteLanding, OnlineTable];

/** These routes are part of the first download. */
export const mainRoutes: readonly ScreenRoute[] = [
  { pattern: routePatterns.gameHub, screen: GameHub },
  { pattern: routePatterns.gameQuick, screen: OnlineTable },
  { pattern: paths.party, screen: PartyPage },
  { pattern: routePatterns.gameRoomCreate, screen: OnlineTable },
  { pattern: routePatterns.gameRoomCreateSeats, screen: OnlineTable },
  { pattern: routePatterns.gameRoomJoin, screen: OnlineTable },
  { pattern: routePatterns.partyJoin, screen: InviteLanding },
  { pattern: routePatterns.joinByCode, screen: InviteLanding },
  { pattern: routePatterns.inviteLink, screen: InviteLink },
  { pattern: routePatterns.inviteLinkOf, screen: InviteLink },
];
