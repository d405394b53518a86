/*
 * Turns an untrusted address into a path that the application knows, or into null. General checks
 * of length, form and characters come first, then the address is compared with plain screens,
 * leaderboards, settings sections, game screens and finally screens with codes or people. Each
 * step either decides or passes the address on, so their order matters. Results are returned as
 * checked or built anew by `paths`, so that equal targets give equal strings.
 */
import { GAME_IDS } from "@/catalog/games";
import { matchPath } from "@/catalog/matchPath";
import { ALLIANCES_BOARD, DAMAVAND_BOARD, paths, routePatterns } from "@/catalog/paths";
import { isRecord } from "@/core/isRecord";

/**
 * Validates a path that comes from outside the running application. Returns it in canonical form,
 * or null if it isn't allowed. Intents are stored, so for these, screens with codes or people
 * aren't allowed.
 */
export function sanitizeDestination(address: unknown, forIntent = false): string | null {
  if (typeof address !== "string" || address.length > MAX_LENGTH) return null;
  // Exactly one slash may lead, because browsers read `//name` as another site and treat a
  // backslash like a slash.
  if (!/^\/(?!\/)[^#\\\s]*$/.test(address)) return null;
  // Compared as a whole, because the check of settings sections below refuses every query.
  if (address === paths.supportCenter) return address;

  const [path, query = "", ...rest] = address.split("?") as [string, ...string[]];
  // A second question mark, as in `?tab=play?x`, gives a third part.
  if (rest.length > 0) return null;
  if (query && !forIntent) {
    const fields = [...new URLSearchParams(query)];
    // `tab=play&tab=howto` has two fields but one name, so it would be unclear which value counts.
    if (new Set(fields.map(([name]) => name)).size < fields.length) return null;
    // Must come before the character check, because a season may contain an escaped slash.
    if (path === paths.hallOfHonors()) return hallDestination(fields);
  }
  // Refuses percent signs and dots, so that the path compared below is literally the one that
  // opens.
  if (!/^[a-zA-Z0-9/?=&_-]*$/.test(address)) return null;

  if (PLAIN_SCREENS.has(path) && !query) return path;
  if (path === paths.leaderboards()) return boardDestination(query);
  const section = matchPath(routePatterns.settingsSection, path)?.section;
  // A settings path is decided here: `/settings/sound` passes, `/settings/Help` fails because of
  // its capital.
  if (section) return !query && /^[a-z][a-zA-Z0-9]{0,31}$/.test(section) ? path : null;
  const game = gameDestination(path, query);
  // Null means a game screen with invalid details and ends the search. Only undefined goes on to
  // the screens with codes or people, and for an intent it becomes null.
  if (game !== undefined || forIntent) return game ?? null;
  return namedDestination(path, query);
}

/** Reads the destination from the state of a location that redirected to the sign-in. */
export function destinationFromState(state: unknown): string | null {
  const from = isRecord(state) ? state.from : null;
  // A location with a hash is refused as a whole, not opened without it.
  if (!isRecord(from) || from.hash) return null;
  const { pathname, search = "" } = from;
  if (typeof pathname !== "string" || typeof search !== "string") return null;
  // Not checked as an intent, so invitations and profiles are allowed here; `saveLoginIntent`
  // applies the stricter check.
  return sanitizeDestination(pathname + search);
}

const MAX_LENGTH = 256;

const PLAIN_SCREENS: ReadonlySet<string> = new Set([
  paths.home,
  paths.games,
  paths.solo,
  paths.profile,
  paths.settings,
  paths.editProfile,
  paths.activity,
  paths.notifications,
  paths.friends,
  paths.party,
  paths.alliance,
  paths.allianceDetails,
  paths.shop,
  paths.missions,
  paths.hallOfHonors(),
  paths.inventory,
  paths.events(),
  paths.directInbox,
  paths.live,
]);

const MAX_SEASON_LENGTH = 16;

function hallDestination(fields: [string, string][]): string | null {
  const [name, season = ""] = fields[0] ?? [];
  // Counts the decoded characters: `1404%2F2` becomes `1404/2`, which has 6.
  const known = fields.length === 1 && name === "season" && [...season].length <= MAX_SEASON_LENGTH;
  return known ? paths.hallOfHonors(season) : null;
}

function boardDestination(query: string): string | null {
  // Whole addresses are compared, so nothing has to be parsed. `?game=alliances` fails, because
  // that board is addressed as `?board=alliances`.
  const boards = [ALLIANCES_BOARD, DAMAVAND_BOARD, ...GAME_IDS].map(paths.leaderboards);
  const wanted = query ? `${paths.leaderboards()}?${query}` : paths.leaderboards();
  return !query || boards.includes(wanted) ? wanted : null;
}

/** Screens of a game; the first matching pattern counts. */
const GAME_PATTERNS = [
  routePatterns.gameHub,
  routePatterns.gameSolo,
  routePatterns.gameQuick,
  routePatterns.gameBot,
  routePatterns.gameBotCount,
  routePatterns.gameBotLevel,
  routePatterns.gameRoomCreate,
  routePatterns.gameRoomCreateSeats,
  routePatterns.gameLocal,
];

const isGame = (id: string | undefined) => id !== undefined && GAME_IDS.includes(id);

/** Undefined if the path isn't a screen of a game. */
function gameDestination(path: string, query: string): string | null | undefined {
  for (const pattern of GAME_PATTERNS) {
    const params = matchPath(pattern, path);
    // An unknown game doesn't end the search; if no pattern fits, the result is undefined.
    if (!params || !isGame(params.gameId)) continue;
    const count = params.players ?? params.bots ?? params.seats;
    // One digit from 1 to 6, whichever of the three names the pattern uses: `/g/chess/bot/7` is
    // refused.
    if (count !== undefined && !/^[1-6]$/.test(count)) return null;
    if (!query) return path;
    if (pattern === routePatterns.gameQuick) return resumeDestination(path, query);
    // Among the other game screens, only the hub takes a query, so `/g/chess/bot?resume=1` gives
    // null.
    return pattern === routePatterns.gameHub ? hubDestination(path, query) : null;
  }
  return undefined;
}

/** Drops the match, because another player may sign in. */
function resumeDestination(path: string, query: string): string | null {
  // Cuts the match only at the end: `resume=1&match=…` becomes `resume=1`. In any other place it
  // stays, and the next check refuses the query.
  const resume = query.replace(/&match=[^&=]+$/, "");
  return /^resume=[01]$/.test(resume) ? `${path}?${resume}` : null;
}

const HUB_TABS = ["play", "ranking", "howto"];

/** Canonical form of the query; the first tab is the default. */
function hubDestination(path: string, query: string): string | null {
  const fields = [...new URLSearchParams(query)];
  const values = Object.fromEntries(fields) as { tab?: string; mission?: string };
  const { tab = "play", mission, ...others } = values;
  // `fromEntries` keeps one value for each name, so fewer keys than fields means a repeated name.
  // Intents need this check, because they skip the earlier one.
  if (fields.length !== Object.keys(values).length || Object.keys(others).length > 0) return null;
  // `??` replaces only a missing mission, so an empty one is refused.
  if (!HUB_TABS.includes(tab) || (mission ?? "1") !== "1") return null;
  // The order is fixed and the default tab is left out: `tab=ranking&mission=1` becomes
  // `mission=1&tab=ranking`, and `tab=play` leaves the bare path.
  const kept = [mission && "mission=1", tab !== "play" && `tab=${tab}`].filter(Boolean).join("&");
  return kept ? `${path}?${kept}` : path;
}

const PUBLIC_ID = /^[a-z0-9]{6}$/i;
const INVITE_CODE = /^[a-z0-9]{6,12}$/i;
const UUID = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i;

/** Screens with an id in their path: pattern, valid ids, and how to build the path. */
const NAMED_SCREENS: readonly [pattern: string, id: RegExp, pathOf: (id: string) => string][] = [
  [routePatterns.joinByCode, INVITE_CODE, paths.joinByCode],
  [routePatterns.partyJoin, INVITE_CODE, paths.partyJoin],
  [routePatterns.directMessages, PUBLIC_ID, paths.directMessages],
  [routePatterns.watch, UUID, paths.watch],
  [routePatterns.allianceProfile, UUID, paths.allianceProfile],
];

function namedDestination(path: string, query: string): string | null {
  const player = matchPath(routePatterns.playerProfile, path)?.publicId;
  if (player) {
    // The report action is the only query that a profile may have.
    const known = PUBLIC_ID.test(player) && (!query || query === "action=report");
    return known ? paths.playerProfile(player) + (query && `?${query}`) : null;
  }
  if (query) return null;
  const room = matchPath(routePatterns.gameRoomJoin, path);
  if (room) {
    const { gameId = "", code = "" } = room;
    // The path is rebuilt from its parts, which turns the code `abc123` into `ABC123`.
    return isGame(gameId) && INVITE_CODE.test(code) ? paths.game.roomJoin(gameId, code) : null;
  }
  for (const [pattern, id, pathOf] of NAMED_SCREENS) {
    // Takes the first parameter whatever its name. A pattern that doesn't match gives an empty
    // string, which none of the id expressions accept.
    const [value = ""] = Object.values(matchPath(pattern, path) ?? {});
    if (id.test(value)) return pathOf(value);
  }
  return null;
}
