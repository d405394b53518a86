/*
 * Binds address patterns to screens whose code is imported late, and groups some of these screens
 * under what a player is likely to open next. A screen is a constant that wraps a dynamic import,
 * usually together with the names of the texts it needs. `mainRoutes` starts with the entries from
 * `offlineScreens` and adds the ones built here. The groups and the routes refer to the same
 * constants, so a screen loaded early through a group is the one that its route shows.
 */
import { paths, routePatterns } from "@/catalog/paths";
import { lazyWithPreload } from "@/core/late/lazyLoad";
import { whenIdle } from "@/core/late/whenIdle";
import { withTexts } from "@/i18n/texts";
import { GamesTab, keptRoutes } from "./offlineScreens";
import type { ScreenRoute } from "./RouteSwitch";
import { DeviceLibrary } from "./SoloLibrary";
import { tableScreen } from "./tableScreen";

/* Screens that need the server. Whatever also opens without a network stands in `offlineScreens.ts`. */

const GameHub = lazyWithPreload(
  withTexts(() => import("@/library/hub/GameHubRoute"), "play", "match", "events"),
);

/**
 * Goes through `tableScreen`, so the list of game modules is requested in parallel with the
 * screen, and the load fails if either import fails. Quick games and the three room patterns share
 * this one constant, so moving between them needs no second screen module.
 */
const OnlineTable = tableScreen(
  withTexts(
    () => import("@/match/online/GameMatchRoute"),
    "online",
    "tables",
    "party",
    "play",
    "friends",
    "matchSheets",
  ),
);

/**
 * Also a table, so preloading it from `LivePage` brings the list of game modules along with the
 * watch screen.
 */
const WatchedTable = tableScreen(
  withTexts(
    () => import("@/watch/screen/WatchRoute"),
    "watch",
    "online",
    "play",
    "matchSheets",
    "friends",
  ),
);

/**
 * Listed in `friendScreens` as well as in the routes, so a change of its texts also changes what
 * is loaded early from there.
 */
const PartyPage = lazyWithPreload(
  withTexts(
    () => import("@/social/party/PartyPage"),
    "party",
    "friends",
    "chat",
    "play",
    "games",
    "tables",
    "online",
    "match",
  ),
);

/**
 * Imported apart from `DirectMessagesPage`, so the inbox doesn't have to wait for the module of a
 * single conversation.
 */
const DirectMessagesInbox = lazyWithPreload(
  withTexts(() => import("@/social/direct/DirectMessagesInbox"), "chat", "friends"),
);

const DirectMessagesPage = lazyWithPreload(
  withTexts(
    () => import("@/social/direct/DirectMessagesPage"),
    "chat",
    "friends",
    "online",
    "match",
  ),
);

/**
 * Serves both `partyJoin` and `joinByCode`, so the screen has to cope with either kind of address.
 * It stands in `friendScreens` and `invitedScreens` too.
 */
const InviteLanding = lazyWithPreload(
  withTexts(
    () => import("@/social/invite/InviteLanding"),
    "friends",
    "party",
    "tables",
    "online",
    "play",
    "games",
  ),
);

/**
 * The loader has a body of its own because it does one more thing after the import: it schedules
 * the preload of `WatchedTable`.
 */
const LivePage = lazyWithPreload(
  withTexts(
    async () => {
      // Awaited first, so the table is scheduled only once this page has arrived. If the import
      // fails, the error leaves the loader here and no preload is scheduled.
      const page = await import("@/watch/live/LivePage");
      // Whoever looks through live matches is about to watch one.
      whenIdle(WatchedTable.preload);
      // The module itself must be passed on, since the lazy screen takes its default export. The
      // preload isn't awaited, so it doesn't delay this page.
      return page;
    },
    "live",
    "friends",
  ),
);

const FriendsPage = lazyWithPreload(
  withTexts(() => import("@/social/friends/FriendsPage"), "friends", "chat", "games"),
);

const PublicProfilePage = lazyWithPreload(
  withTexts(
    () => import("@/social/profile/PublicProfilePage"),
    "profile",
    "leaderboard",
    "damavand",
    "friends",
    "chat",
    "games",
    "watch",
    "events",
    "moderation",
  ),
);

/**
 * `paths.hallOfHonors` is a function, so the route below calls it without arguments to get the
 * plain address as its pattern.
 */
const HallOfHonorsPage = lazyWithPreload(
  withTexts(
    () => import("@/profile/honors/HallOfHonorsPage"),
    "damavand",
    "seasons",
    "leaderboard",
    "friends",
  ),
);

const AllianceProfilePage = lazyWithPreload(
  withTexts(
    () => import("@/social/alliance/AllianceProfilePage"),
    "alliance",
    "friends",
    "moderation",
  ),
);

/**
 * Stands at `paths.allianceDetails`, while `AllianceProfilePage` has the pattern with an
 * alliance's id.
 */
const AllianceWorkspacePage = lazyWithPreload(
  withTexts(
    () => import("@/social/alliance/workspace/AllianceWorkspacePage"),
    "alliance",
    "friends",
    "damavand",
  ),
);

/**
 * Has no `withTexts`, so this loader asks for no texts. If the screen comes to show any, their
 * names must be added here.
 */
const InviteLink = lazyWithPreload(() => import("@/social/invite/InviteLink"));

/** Screens that whoever looks for a game will ask for next. */
export const nextScreens = [GameHub, GamesTab, DeviceLibrary];

/** Screens that home leads to where friends are: at a code that they told, or in a party. */
export const friendScreens = [InviteLanding, PartyPage];

/** Screens that whoever follows a friend's code will ask for, one after the other. */
export const invitedScreens = [InviteLanding, OnlineTable];

/** The other screens of the application. */
export const mainRoutes: readonly ScreenRoute[] = [
  ...keptRoutes,
  { pattern: routePatterns.gameHub, screen: GameHub },
  { pattern: routePatterns.gameQuick, screen: OnlineTable },
  { pattern: paths.party, screen: PartyPage },
  { pattern: paths.directInbox, screen: DirectMessagesInbox },
  { pattern: routePatterns.directMessages, screen: DirectMessagesPage },
  { pattern: paths.live, screen: LivePage },
  { pattern: paths.friends, screen: FriendsPage },
  { pattern: routePatterns.playerProfile, screen: PublicProfilePage },
  { pattern: paths.hallOfHonors(), screen: HallOfHonorsPage },
  { pattern: paths.allianceDetails, screen: AllianceWorkspacePage },
  { pattern: paths.allianceDirectory, redirectTo: paths.alliance },
  { pattern: routePatterns.allianceProfile, screen: AllianceProfilePage },
  { pattern: routePatterns.gameRoomCreate, screen: OnlineTable },
  { pattern: routePatterns.gameRoomCreateSeats, screen: OnlineTable },
  { pattern: routePatterns.gameRoomJoin, screen: OnlineTable },
  { pattern: routePatterns.watch, screen: WatchedTable },
  { pattern: "/watch", redirectTo: paths.home },
  { pattern: routePatterns.partyJoin, screen: InviteLanding },
  { pattern: routePatterns.joinByCode, screen: InviteLanding },
  { pattern: routePatterns.inviteLink, screen: InviteLink },
  { pattern: routePatterns.inviteLinkOf, screen: InviteLink },
];
