type PathTest = (path: string) => boolean;

const exactly =
  (...paths: string[]): PathTest =>
  (path) =>
    paths.includes(path);

const beginning =
  (...starts: string[]): PathTest =>
  (path) =>
    starts.some((start) => path.startsWith(start));

/**
 * Conversations and inboxes. `getCached` always requests them, because a cached response would lack
 * new messages.
 */
export const isChatLikePath: PathTest = (path) =>
  /^\/((dm|chat|notifications)([/?]|$)|(alliances|matches)\/[^/]+\/chat|party\/messages)/.test(
    path,
  );

export const isLiveListPath: PathTest = (path) =>
  path.startsWith("/matches/live") || path === "/matches/watchable";

/** Which cached reads a successful write makes stale. Several rows may apply to one write. */
const RULES: { written: RegExp; affects: PathTest[] }[] = [
  {
    written:
      /^\/(matches\/(bot|[^/]+\/(moves|rematch))|matchmaking\/.+|rooms(\/.*)?|party\/(match|rematch|join|leave)|device\/results|friendly\/matches(\/.*)?)$/,
    affects: [beginning("/matches/", "/economy/missions")],
  },
  { written: /^\/matches\/[^/]+\/spectators\/leave$/, affects: [isLiveListPath] },
  {
    written: /^\/(friends|blocks)\//,
    affects: [exactly("/friends"), isChatLikePath, isLiveListPath],
  },
  {
    written:
      /^\/(alliances(\/[^/]+)?(\/(join|leave|leader|members|invitations).*)?|alliance-invitations\/[^/]+\/accept)$/,
    affects: [beginning("/alliances"), exactly("/seasons/current/alliances")],
  },
  { written: /^\/me\/(profile|avatar|username)$/, affects: [exactly("/me/profile")] },
  { written: /^\/me\/saved-games$/, affects: [exactly("/me/saved-games")] },
  {
    written:
      /^\/(economy\/(missions\/[^/]+\/claim|rewards\/daily)|store\/(items|offers|loadout)\/.+)$/,
    affects: [exactly("/store", "/me/profile"), beginning("/economy/missions")],
  },
];

/** `written` is the path of the write, without its query. */
export function readsChangedBy(written: string): PathTest[] {
  return RULES.flatMap((rule) => (rule.written.test(written) ? rule.affects : []));
}
