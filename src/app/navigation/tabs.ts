import { paths } from "@/catalog/paths";
import type { NavIconName } from "@/ui/artwork/navPictures";

/** A screen that stays alive behind the others and has its place in the bar at the foot. */
export interface AppTab {
  id: string;
  path: string;
  /** Text key. */
  label: string;
  icon: NavIconName;
  /** Screens that count as part of this tab, besides its own. */
  owns?: (pathname: string) => boolean;
}

/** In the order in which they stand in the bar; screens move sideways by it. */
export const NAV_TABS = [
  {
    id: "home",
    path: paths.home,
    label: "nav.home",
    icon: "home",
    owns: (pathname) => pathname === paths.live,
  },
  {
    id: "play",
    path: paths.games,
    label: "nav.play",
    icon: "dice",
    owns: (pathname) => pathname.startsWith("/g/"),
  },
  {
    id: "alliances",
    path: paths.alliance,
    label: "nav.alliances",
    icon: "alliance",
    owns: (pathname) => pathname.startsWith("/alliance/"),
  },
  {
    id: "rankings",
    path: paths.leaderboards(),
    label: "nav.rankings",
    icon: "trophy",
    owns: () => false,
  },
] as const satisfies readonly AppTab[];

export type TabId = (typeof NAV_TABS)[number]["id"];

/** The tab whose own screen stands at this path. */
export function tabAtRoot(pathname: string): TabId | null {
  return NAV_TABS.find((tab) => tab.path === pathname)?.id ?? null;
}

/** The tab that a screen belongs to. */
export function tabOfPath(pathname: string): TabId | null {
  return tabAtRoot(pathname) ?? NAV_TABS.find((tab) => tab.owns(pathname))?.id ?? null;
}

/** Tables and matches being watched take the whole screen. */
export function isImmersivePath(pathname: string): boolean {
  return /^\/(g\/[^/]+\/.|watch(\/|$))/.test(pathname);
}

export function hasTabBar(pathname: string): boolean {
  return !isImmersivePath(pathname) && !/^\/(login|join)(\/|$)/.test(pathname);
}
