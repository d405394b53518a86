import { paths } from "@/catalog/paths";
import { readSiteAddress } from "@/core/siteAddress";
import { sessionStore } from "@/core/storage";
import { reloadAt } from "@/core/update/updateState";

const PLACE_KEY = "tarnivo.place";

/** Keeps the address of the screen on show: the address bar says nothing of it. */
export function keepPlace(address: string): void {
  // The sign-in screen keeps for itself what it leads to.
  if (address !== paths.login) sessionStore.set(PLACE_KEY, address);
}

/** Where this tab was when it was reloaded, or put away by the phone; null when it begins anew. */
export function lastPlace(): string | null {
  const [load] = performance.getEntriesByType("navigation") as PerformanceNavigationTiming[];
  if (!load || load.type === "navigate") return null;
  return readSiteAddress(sessionStore.get(PLACE_KEY));
}

/** Loads the page anew, at home. */
export function reloadHome(): void {
  keepPlace(paths.home);
  reloadAt(paths.home);
}
