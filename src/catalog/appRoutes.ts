import { DOCUMENT_ROUTES, paths, routePatterns } from "./paths";

const addresses = Object.values({ ...paths, ...DOCUMENT_ROUTES }).filter(
  (path) => typeof path === "string",
);

/** A pattern for every path that the application answers itself, for the offline worker. */
export const APP_ROUTES: readonly string[] = [
  ...addresses.filter((path) => !path.includes("?")),
  // Their addresses can also name what is to be shown there.
  paths.events(),
  paths.hallOfHonors(),
  paths.leaderboards(),
  ...Object.values(routePatterns),
].map((path) => `^${path.replace(/:\w+/g, "[^/]+")}$`);
