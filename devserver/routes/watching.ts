/*
 * Lists running matches for a viewer and handles spectators joining and leaving. Each list starts
 * with openTo, which keeps the matches that this viewer may watch; a filter then chooses among
 * them, and liveMatchOf describes each one from the viewer's side. To follow a match, a client
 * gets a snapshot and the name of a channel, and reports its browser tab to the shared spectators
 * part, which also decides who is admitted to the channel.
 */
import type { LiveMatch } from "../../src/social/watching/liveMatch";
import type { LiveListPage } from "../../src/watch/live/liveMatches";
import type { Account } from "../accounts";
import { textOf } from "../fields";
import { createFriendships, relationship } from "../friendships";
import { createBotTables } from "../matches/botTables";
import { teamOf } from "../matches/matchAnswers";
import { createMatches, type Match, seatsOf } from "../matches/matches";
import { createQueueBots } from "../matches/queueBots";
import { createSpectators, watchChannelOf } from "../matches/spectators";
import { type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";
import { isPro } from "../season/standing";

const HOME_MATCHES = 12;
const PAGE = 12;
const TAB_ID = /^[0-9a-f]{32}$/;

/** Lists matches that can be watched, and lets spectators follow one. */
export default function watching(platform: Platform): RouteGroup {
  const matches = platform.part(createMatches);
  const friendships = platform.part(createFriendships);
  const spectators = platform.part(createSpectators);
  const bots = platform.part(createQueueBots);
  const botTables = platform.part(createBotTables);

  // Seats without an account and players who aren't friends add nothing, so an empty list means
  // that no friend is playing.
  const friendsIn = ({ seats }: Match, viewer: Account) =>
    seats.flatMap(({ account }) =>
      account && relationship(friendships, viewer, account) === "friends" ? account.publicId : [],
    );

  function liveMatchOf(match: Match, viewer: Account): LiveMatch {
    const friendIds = friendsIn(match, viewer);
    return {
      matchId: match.id,
      gameId: match.gameId,
      startedAt: match.startedAt,
      reason: friendIds.length > 0 ? "friend" : "popular",
      friendIds,
      spectators: match.audience.count,
      players: seatsOf(match).map((seat) => ({ ...seat, team: teamOf(match, seat.seat) })),
    };
  }

  /** Matches that this player may watch, newest first. */
  function openTo(viewer: Account): Match[] {
    // A map keeps the order of insertion, so reversing it puts the newest first. The reversal
    // works on a copy and leaves the shared map alone.
    return [...matches.byId.values()]
      .filter(({ referee }) => !referee.ended)
      .filter((match) => spectators.obstacleTo(match, viewer) === null)
      .reverse();
  }

  const isPublic = ({ source }: Match) => source === "matchmaking";
  const mostWatchedFirst = (one: Match, other: Match) => other.audience.count - one.audience.count;

  // The keys are also the values that a client can send as filter, so a new entry becomes
  // available to clients at once.
  const FILTERS = {
    all: (open: Match[]) => open.filter(isPublic),
    friends: (open: Match[], viewer: Account) =>
      open.filter((match) => friendsIn(match, viewer).length > 0),
    // Sorting changes only the new array that filter returns. Matches with equally many spectators
    // stay newest first, because the sort is stable.
    popular: (open: Match[]) => open.filter(isPublic).sort(mostWatchedFirst),
    // A single seat below that level excludes the match. The standing is asked for by seat, since
    // a seat may have no account.
    pros: (open: Match[]) =>
      open.filter(
        (match) =>
          isPublic(match) &&
          match.seats.every((seat) => isPro(bots.standingOf(seat), match.gameId)),
      ),
  } satisfies Record<string, (open: Match[], viewer: Account) => Match[]>;

  function homeList(viewer: Account): LiveListPage {
    const open = openTo(viewer);
    const ofFriends = FILTERS.friends(open, viewer);
    // A set keeps the first place of a repeated match. With friends' matches A and B and popular
    // ones C and A, the list is A, B, C.
    const shown = new Set([...ofFriends, ...FILTERS.popular(open)]);
    const list = [...shown].slice(0, HOME_MATCHES);
    return { matches: list.map((match) => liveMatchOf(match, viewer)), cursor: null };
  }

  /**
   * The cursor is the last match of the previous page. If that match has ended, there is no next
   * page.
   */
  function pageOf({ query }: Call, viewer: Account): LiveListPage {
    const filter = query.get("filter") ?? "all";
    // Checks own keys only, so that a name such as "toString", which every object inherits, is
    // refused as well.
    if (!Object.hasOwn(FILTERS, filter)) refuse(422, {});
    const choose: (open: Match[], viewer: Account) => Match[] =
      FILTERS[filter as keyof typeof FILTERS];
    const [game, cursor] = [query.get("game"), query.get("cursor")];
    // The cursor is searched in the list that is already filtered, so a client has to repeat the
    // same filter and game for each page.
    const list = choose(openTo(viewer), viewer).filter(({ gameId }) => !game || gameId === game);
    const from = list.findIndex(({ id }) => id === cursor) + 1;
    // Without a cursor, 0 is the right start. With one, 0 means that its match wasn't found, and
    // going on would send the first page again. A cursor at index 11 gives a start of 12.
    if (cursor !== null && from === 0) refuse(422, { message: "live.errors.stale_cursor" });
    const page = list.slice(from, from + PAGE);
    // The last match becomes the cursor only if others follow: exactly 12 matches give null, 13
    // give the id of the twelfth.
    return {
      matches: page.map((match) => liveMatchOf(match, viewer)),
      cursor: list.length > from + PAGE ? page.at(-1)!.id : null,
    };
  }

  function tabOf({ body }: Call): string {
    const tab = textOf(body.tab);
    return TAB_ID.test(tab) ? tab : refuse(422, { errors: { tab: ["invalid"] } });
  }

  return {
    calls: {
      "GET /matches/live": async (call) => {
        const { account } = signedIn(call);
        // Awaited before the list is made, so that tables which it starts can already appear
        // there.
        await botTables.keepRunning();
        return call.query.get("view") === "home" ? homeList(account) : pageOf(call, account);
      },
      "GET /matches/watchable": (call) => {
        const { account } = signedIn(call);
        const ofFriends = FILTERS.friends(openTo(account), account);
        return { matches: ofFriends.map((match) => liveMatchOf(match, account)) };
      },
      "GET /matches/:id/watch": (call) => {
        // A match that has ended can still be viewed, but it has no channel to follow.
        const { match, account } = spectators.watched(call);
        return {
          ...matches.snapshot(match, null),
          game: match.gameId,
          watchChannel: match.referee.ended ? null : watchChannelOf(match, account),
        };
      },
      "POST /matches/:id/spectators": (call) => {
        const { match, account } = spectators.watched(call);
        // The tab is read before the match is checked, so a malformed id gets 422 even if the
        // match has ended.
        const tab = tabOf(call);
        if (match.referee.ended) refuse(409, { message: "watch.errors.ended" });
        spectators.beat(match, account, tab);
        return {
          spectators: match.audience.count,
          watchChannel: watchChannelOf(match, account),
        };
      },
      "POST /matches/:id/spectators/leave": (call) => {
        const { account } = signedIn(call);
        const match = matches.byId.get(call.params.id ?? "");
        // Leaving a match that is no longer known does nothing and isn't an error; the tab isn't
        // even read then.
        if (match) spectators.leave(match, account, tabOf(call));
      },
    },
    controls: {
      /** Sets the number of tables with bots. Tests that need an empty list set 0. */
      "POST /bot-tables": ({ query }) => botTables.setCount(Number(query.get("count") ?? 0)),
    },
    channels: {
      "private-watch.:match.:viewer": (account, { match: id = "", viewer }) => {
        const match = matches.byId.get(id);
        // The viewer in the channel's name has to be the subscriber, so nobody can listen under
        // another player's id. Admission is asked for last, when the match is known to exist.
        return viewer === account.publicId && !!match && spectators.admit(match, account);
      },
    },
  };
}
