import { paths, routePatterns } from "@/catalog/paths";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { withTexts } from "@/i18n/texts";
import { GamesTab, tableScreen } from "./firstOfflineScreens";
import type { ScreenRoute } from "./RouteSwitch";
import { DeviceLibrary } from "./SoloLibrary";

/*
 * Screens that need the server and that links lead to. What people rarely begin with stands in
 * `laterScreens.ts`, what opens without a network in `firstOfflineScreens.ts`.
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

/** Screens that whoever looks for a game will ask for next. */
export const nextScreens = [GameHub, GamesTab, DeviceLibrary];

/** Screens that home leads to where friends are: at a code that they told, or in a party. */
export const friendScreens = [InviteLanding, PartyPage];

/** Screens that whoever follows a friend's code will ask for, one after the other. */
export const invitedScreens = [InviteLanding, OnlineTable];

/** Those that come with the application itself. */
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
