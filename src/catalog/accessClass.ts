/*
 * Decides from a pathname alone what a visitor needs to open it. The device patterns are tried
 * first, then the guest patterns, then the special case of alliance profiles. Whatever matches
 * none of them is `account`, so a new route requires signing in until its pattern is added to a
 * list here.
 */
import { matchPath } from "./matchPath";
import { DOCUMENT_ROUTES, routePatterns } from "./paths";

/**
 * `device`: works offline and without an account; `guest`: works without an account; `account`:
 * requires signing in.
 */
export type AccessClass = "device" | "guest" | "account";

const DEVICE_PATTERNS = [
  "/solo",
  routePatterns.gameSolo,
  routePatterns.gameBot,
  routePatterns.gameBotCount,
  routePatterns.gameBotLevel,
  routePatterns.gameLocal,
];

const GUEST_PATTERNS = [
  "/",
  "/games",
  "/alliance",
  "/alliance/directory",
  routePatterns.playerProfile,
  "/leaderboards",
  "/events",
  "/settings",
  "/settings/help",
  routePatterns.gameHub,
  routePatterns.inviteLink,
  routePatterns.inviteLinkOf,
  "/login",
  ...Object.values(DOCUMENT_ROUTES),
];

/**
 * Anchored at both ends, so an id with anything before or after it doesn't pass. `mine` fails,
 * which keeps `/alliance/mine` at `account`.
 */
const UUID = /^[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}$/i;

export function accessClassOf(pathname: string): AccessClass {
  const matches = (pattern: string) => matchPath(pattern, pathname) !== null;
  if (DEVICE_PATTERNS.some(matches)) return "device";
  if (GUEST_PATTERNS.some(matches)) return "guest";
  // Alliance profiles are public, unlike addresses such as `/alliance/mine`.
  const alliance = matchPath(routePatterns.allianceProfile, pathname)?.allianceId;
  return alliance && UUID.test(alliance) ? "guest" : "account";
}

export const isDevicePath = (pathname: string): boolean => accessClassOf(pathname) === "device";
