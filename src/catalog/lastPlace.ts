import { readSiteAddress } from "@/core/siteAddress";
import { sessionStore } from "@/core/storage";
import { reloadAt } from "@/core/update/updateState";
import { paths } from "./paths";

const PLACE_KEY = "tarnivo.place";

/** Stores the current screen's address for this tab, because the URL doesn't contain it. */
export function keepPlace(address: string): void {
  // The sign-in screen stores its destination itself.
  if (address !== paths.login) sessionStore.set(PLACE_KEY, address);
}

/**
 * Returns the screen that was open before a reload, or before the phone discarded the tab. Null for
 * a new visit.
 */
export function lastPlace(): string | null {
  const [load] = performance.getEntriesByType("navigation") as PerformanceNavigationTiming[];
  if (!load || load.type === "navigate") return null;
  return readSiteAddress(sessionStore.get(PLACE_KEY));
}

export function reloadHome(): void {
  keepPlace(paths.home);
  reloadAt(paths.home);
}
