import { matchPath } from "@/catalog/matchPath";
import { OFFLINE_PATTERNS } from "@/catalog/paths";
import { tabAtRoot } from "./tabs";

/** Whether a screen with header and tab bar works without the server. */
export function opensOffline(pathname: string): boolean {
  return (
    tabAtRoot(pathname) !== null || OFFLINE_PATTERNS.some((pattern) => matchPath(pattern, pathname))
  );
}
