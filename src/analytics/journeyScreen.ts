/** The name under which a screen is counted. */
export interface JourneyScreen {
  screen: string;
  gameId?: string;
}

/** Screens by the path after `/g/<id>/`. All others count as the game's own page. */
const GAME_SCREENS: readonly [pattern: RegExp, screen: string][] = [
  [/^local/, "local_match"],
  [/^solo(\/|$)/, "solo"],
  [/^bot(\/|$)/, "bot_table"],
  [/^(quick|room|m|match)([/?]|$)/, "match"],
];

/** By the start of the path. */
const SCREENS: readonly [path: string, screen: string][] = [
  ["/games", "games"],
  ["/friends", "friends"],
  ["/party", "party"],
  ["/alliance", "alliance"],
  ["/dm", "chat"],
  ["/activity", "activity"],
  ["/notifications", "notifications"],
  ["/profile", "profile"],
  ["/settings", "settings"],
  ["/leaderboards", "leaderboard"],
  ["/missions", "missions"],
  ["/seasons/hall", "hall_of_honors"],
  ["/shop", "shop"],
  ["/gems", "gems"],
  ["/pro", "pro"],
  ["/events", "events"],
  ["/inventory", "inventory"],
  ["/login", "signin"],
  ["/players", "player"],
  ["/watch", "watch"],
  ["/live", "live"],
];

const DEVICE_SCREENS = ["solo", "bot_table", "local_match"];

export function journeyScreenOf(pathname: string): JourneyScreen {
  const game = /^\/g\/([a-z0-9-]+)(?:\/(.*))?$/.exec(pathname);
  if (game) {
    const [, gameId, rest = ""] = game;
    const screen = GAME_SCREENS.find(([pattern]) => pattern.test(rest))?.[1] ?? "game_detail";
    return { screen, gameId };
  }
  if (pathname === "/") return { screen: "home" };
  const under = (path: string) => pathname === path || pathname.startsWith(`${path}/`);
  return { screen: SCREENS.find(([path]) => under(path))?.[1] ?? "other" };
}

/** True for games that run on this device, with or without an account. */
export function isDeviceScreen(screen: string): boolean {
  return DEVICE_SCREENS.includes(screen);
}
