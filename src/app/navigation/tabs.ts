import { paths } from "@/catalog/paths";
import type { NavIconName } from "@/ui/artwork/navPictures";

/** A tab of the tab bar. Its screen stays mounted while others are open. */
export interface AppTab {
  id: string;
  path: string;
  /** Text key. */
  label: string;
  icon: NavIconName;
  /** Whether another screen belongs to this tab. */
  owns?: (pathname: string) => boolean;
}

/** In display order, which also determines from which side a tab's screen enters. */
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

/** Returns the tab whose own screen has this path. */
export function tabAtRoot(pathname: string): TabId | null {
  return NAV_TABS.find((tab) => tab.path === pathname)?.id ?? null;
}

/** Returns the tab to which a screen belongs. */
export function tabOfPath(pathname: string): TabId | null {
  return tabAtRoot(pathname) ?? NAV_TABS.find((tab) => tab.owns(pathname))?.id ?? null;
}

/** True for tables and watched matches, which use the whole page. */
export function isImmersivePath(pathname: string): boolean {
  return /^\/(g\/[^/]+\/.|watch(\/|$))/.test(pathname);
}

export function hasTabBar(pathname: string): boolean {
  return !isImmersivePath(pathname) && !/^\/(login|join)(\/|$)/.test(pathname);
}
