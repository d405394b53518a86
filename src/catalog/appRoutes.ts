import { DOCUMENT_ROUTES, paths, routePatterns } from "./paths";

const addresses = Object.values({ ...paths, ...DOCUMENT_ROUTES }).filter(
  (path) => typeof path === "string",
);

/** Patterns of all paths that the application handles itself, for the service worker. */
export const APP_ROUTES: readonly string[] = [
  ...addresses.filter((path) => !path.includes("?")),
  // Called without their optional arguments.
  paths.events(),
  paths.hallOfHonors(),
  paths.leaderboards(),
  ...Object.values(routePatterns),
].map((path) => `^${path.replace(/:\w+/g, "[^/]+")}$`);
