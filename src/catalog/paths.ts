import { pathSegment } from "@/core/requests/pathSegment";

/** Public documents. They are rendered without the rest of the application. */
export const DOCUMENT_ROUTES = {
  terms: "/terms",
  privacy: "/privacy",
  accountHelp: "/help/account-access",
  contact: "/contact",
  directUpdate: "/download/android/direct",
} as const;

export type DocumentRoute = keyof typeof DOCUMENT_ROUTES;

/** Ids of the landing page's sections, which an address can have after its `#`. */
const LANDING_SECTIONS = [
  "landing-main",
  "landing-install",
  "landing-games",
  "landing-why",
  "landing-faq",
];

export const isLandingSection = (id: string): boolean => LANDING_SECTIONS.includes(id);

export const DAMAVAND_BOARD = "damavand";
export const ALLIANCES_BOARD = "alliances";

const codeSegment = (code: string) => pathSegment(code.toUpperCase());
const gamePath = (gameId: string, rest = "") => `/g/${pathSegment(gameId)}${rest}`;

function botPath(gameId: string, bots?: number, level?: string): string {
  if (level) return gamePath(gameId, `/bot/${bots ?? 1}/${pathSegment(level)}`);
  return gamePath(gameId, bots === undefined ? "/bot" : `/bot/${bots}`);
}

function leaderboardsPath(board?: string): string {
  if (!board) return "/leaderboards";
  const name = board === ALLIANCES_BOARD ? "board" : "game";
  return `/leaderboards?${new URLSearchParams({ [name]: board })}`;
}

/** All links between screens are created here. */
export const paths = {
  home: "/",
  ...DOCUMENT_ROUTES,
  games: "/games",
  solo: "/solo",
  login: "/login",
  profile: "/profile",
  settings: "/settings",
  supportCenter: "/settings/help?panel=support",
  settingsSection: (section: string) => `/settings/${pathSegment(section)}`,
  editProfile: "/settings/profile",
  activity: "/activity",
  notifications: "/notifications",
  friends: "/friends",
  playerProfile: (publicId: string) => `/players/${pathSegment(publicId)}`,
  party: "/party",
  alliance: "/alliance",
  allianceDetails: "/alliance/mine",
  allianceDirectory: "/alliance/directory",
  hallOfHonors: (season?: string) =>
    season ? `/seasons/hall?${new URLSearchParams({ season })}` : "/seasons/hall",
  shop: "/shop",
  missions: "/missions",
  inventory: "/inventory",
  events: (eventKey?: string) =>
    eventKey ? `/events#event-${encodeURIComponent(eventKey)}` : "/events",
  leaderboards: leaderboardsPath,
  directInbox: "/dm",
  directMessages: (publicId: string) => `/dm/${pathSegment(publicId)}`,
  partyJoin: (code: string) => `/party/join/${codeSegment(code)}`,
  allianceProfile: (allianceId: string) => `/alliance/${pathSegment(allianceId)}`,
  joinByCode: (code: string) => `/join/${codeSegment(code)}`,
  game: {
    hub: (gameId: string) => gamePath(gameId),
    mission: (gameId: string) => gamePath(gameId, "?mission=1"),
    solo: (gameId: string) => gamePath(gameId, "/solo"),
    leaderboard: (gameId: string) => gamePath(gameId, "?tab=ranking"),
    quick: (gameId: string) => gamePath(gameId, "/quick"),
    /**
     * Returns to a running match, and never starts a search. If none is running, shows the result
     * of `matchId`.
     */
    resume: (gameId: string, matchId?: string | null) =>
      gamePath(gameId, `/quick?resume=1${matchId ? `&match=${pathSegment(matchId)}` : ""}`),
    bot: botPath,
    roomCreate: (gameId: string, seats?: number) =>
      gamePath(gameId, seats === undefined ? "/room/new" : `/room/new/${seats}`),
    roomJoin: (gameId: string, code: string) => gamePath(gameId, `/room/${codeSegment(code)}`),
    local: (gameId: string, players: number) => gamePath(gameId, `/local/${players}`),
  },
  watch: (matchId: string) => `/watch/${pathSegment(matchId)}`,
  live: "/live",
} as const;

/** Patterns for paths with parameters. A `:name` segment matches one path segment. */
export const routePatterns = {
  gameHub: "/g/:gameId",
  gameSolo: "/g/:gameId/solo",
  gameQuick: "/g/:gameId/quick",
  gameBot: "/g/:gameId/bot",
  gameBotCount: "/g/:gameId/bot/:bots",
  gameBotLevel: "/g/:gameId/bot/:bots/:level",
  gameRoomCreate: "/g/:gameId/room/new",
  gameRoomCreateSeats: "/g/:gameId/room/new/:seats",
  gameRoomJoin: "/g/:gameId/room/:code",
  gameLocal: "/g/:gameId/local/:players",
  inviteLink: "/i/:channel/:gameId",
  inviteLinkOf: "/i/:channel/:gameId/:inviter",
  joinByCode: "/join/:code",
  partyJoin: "/party/join/:code",
  playerProfile: "/players/:publicId",
  settingsSection: "/settings/:section",
  allianceProfile: "/alliance/:allianceId",
  directMessages: "/dm/:publicId",
  watch: "/watch/:matchId",
} as const;

/** Screens that work without the server, in addition to the tabs and to tables on this device. */
export const OFFLINE_PATTERNS = [
  paths.settings,
  routePatterns.settingsSection,
  paths.editProfile,
  paths.profile,
] as const;

/** Ignores the query and the hash. Returns null if the path isn't a document. */
export function documentRouteOf(path: string): DocumentRoute | null {
  const pathname = path.split(/[?#]/, 1)[0];
  const keys = Object.keys(DOCUMENT_ROUTES) as DocumentRoute[];
  return keys.find((key) => DOCUMENT_ROUTES[key] === pathname) ?? null;
}

/**
 * The address for showing a screen again without a press of the player. It must not start a search
 * for opponents.
 */
export const withoutSearch = (address: string): string =>
  address.replace(/^\/g\/[^/]+\/quick$/, "$&?resume=0");

/** Whether an address leads back to a running match, which needs no list of games. */
export const returnsToMatch = (search: string) => new URLSearchParams(search).has("resume");
