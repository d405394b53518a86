/*
 * Defines the lazily loaded screens behind laterRoutes, which LaterRoutes joins with the offline
 * ones and searches by path. Each page's code is imported only when its screen is loaded or
 * preloaded. Two of the loaders also schedule the preload of the screen that probably follows.
 */
import { paths, routePatterns } from "@/catalog/paths";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { whenIdle } from "@/core/defer/whenIdle";
import { withTexts } from "@/i18n/texts";
import { tableScreen } from "./firstOfflineScreens";
import type { ScreenRoute } from "./RouteSwitch";

/* Screens that need the server and are rarely opened first. */

const WatchedTable = tableScreen(
  withTexts(
    () => import("@/watch/screen/WatchRoute"),
    "match",
    "watch",
    "online",
    "play",
    "sheets",
    "friends",
  ),
);

const DirectMessagesPage = lazyWithPreload(
  withTexts(() => import("@/social/direct/DirectMessagesPage"), "chat", "friends", "online"),
);

const DirectMessagesInbox = lazyWithPreload(
  withTexts(
    async () => {
      // Awaited first, so the conversation's code doesn't compete with the inbox for the
      // connection. If this import fails, nothing is preloaded.
      const page = await import("@/social/direct/DirectMessagesInbox");
      // Preloaded, so that a conversation can be opened even if the connection is lost.
      whenIdle(DirectMessagesPage.preload);
      // Returned without waiting for the preload, so the inbox appears as soon as its own code and
      // texts are there.
      return page;
    },
    "chat",
    "friends",
  ),
);

/**
 * Opening this page leads to two further downloads in idle time, because WatchedTable is made with
 * tableScreen and so fetches the list of game modules along with its screen.
 */
const LivePage = lazyWithPreload(
  withTexts(
    async () => {
      const page = await import("@/watch/live/LivePage");
      // The player is likely to watch a match next.
      whenIdle(WatchedTable.preload);
      // The loader has to pass on the module itself, because the lazy component takes its default
      // export from it.
      return page;
    },
    "live",
    "friends",
  ),
);

const FriendsPage = lazyWithPreload(
  withTexts(() => import("@/social/friends/FriendsPage"), "friends", "chat"),
);

const PublicProfilePage = lazyWithPreload(
  withTexts(
    () => import("@/social/profile/PublicProfilePage"),
    "profile",
    "leaderboard",
    "damavand",
    "friends",
    "chat",
    "watch",
    "activity",
    "moderation",
  ),
);

const HallOfHonorsPage = lazyWithPreload(
  withTexts(() => import("@/profile/honors/HallOfHonorsPage"), "damavand", "seasons", "friends"),
);

const AllianceProfilePage = lazyWithPreload(
  withTexts(() => import("@/social/alliance/AllianceProfilePage"), "alliance", "friends"),
);

/**
 * The player's own alliance, at the fixed path allianceDetails. AllianceProfilePage has a separate
 * route pattern and needs fewer texts.
 */
const AllianceWorkspacePage = lazyWithPreload(
  withTexts(
    () => import("@/social/alliance/workspace/AllianceWorkspacePage"),
    "alliance",
    "friends",
    "damavand",
  ),
);

const ShopPage = lazyWithPreload(withTexts(() => import("@/profile/shop/ShopPage"), "economy"));

const InventoryPage = lazyWithPreload(
  withTexts(() => import("@/profile/inventory/InventoryPage"), "economy"),
);

const MissionsPage = lazyWithPreload(
  withTexts(() => import("@/profile/missions/MissionsPage"), "missions", "economy", "activity"),
);

const NotificationsPage = lazyWithPreload(
  withTexts(
    () => import("@/profile/notifications/NotificationsPage"),
    "notifications",
    "damavand",
    "friends",
  ),
);

const ActivityPage = lazyWithPreload(
  withTexts(() => import("@/profile/activity/ActivityPage"), "activity", "missions"),
);

const EventsPage = lazyWithPreload(
  withTexts(
    () => import("@/profile/events/EventsPage"),
    "activity",
    "missions",
    "economy",
    "seasons",
    "leaderboard",
    "damavand",
  ),
);

/**
 * The order matters only between patterns with equally many open segments, where findRoute keeps
 * the first. For example, "/watch" matches its own entry with 0 open segments, which beats a match
 * with 1 wherever that stands in the list. Entries with redirectTo need no screen, because
 * RouteScreens redirects before it would render one.
 */
export const laterRoutes: readonly ScreenRoute[] = [
  { pattern: routePatterns.watch, screen: WatchedTable },
  { pattern: "/watch", redirectTo: paths.home },
  { pattern: paths.directInbox, screen: DirectMessagesInbox },
  { pattern: routePatterns.directMessages, screen: DirectMessagesPage },
  { pattern: paths.live, screen: LivePage },
  { pattern: paths.friends, screen: FriendsPage },
  { pattern: routePatterns.playerProfile, screen: PublicProfilePage },
  { pattern: paths.hallOfHonors(), screen: HallOfHonorsPage },
  { pattern: paths.allianceDetails, screen: AllianceWorkspacePage },
  { pattern: paths.allianceDirectory, redirectTo: paths.alliance },
  { pattern: routePatterns.allianceProfile, screen: AllianceProfilePage },
  { pattern: paths.missions, screen: MissionsPage },
  { pattern: paths.shop, screen: ShopPage },
  { pattern: paths.inventory, screen: InventoryPage },
  { pattern: paths.notifications, screen: NotificationsPage },
  { pattern: paths.activity, screen: ActivityPage },
  { pattern: paths.events(), screen: EventsPage },
];
