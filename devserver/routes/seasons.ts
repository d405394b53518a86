/*
 * Answers questions about the running season, its boards and the finished seasons. Every handler
 * is wrapped in afterReview, so seasons that are over get closed before anything is read. The
 * board functions then take a full ranking, find the caller's own entry in it, and only afterwards
 * cut the list to the length that is sent. Results and the hall share cursorPage, which goes
 * through a list of seasons page by page.
 */
import type {
  AllianceAscent,
  AllianceBoard,
  AscentBoard,
  AscentEntry,
  CurrentSeason,
  LadderBoard,
  LadderEntry,
} from "../../src/season/seasonRecords";
import { allianceNamed } from "../alliances/allianceGate";
import { createAlliances, summaryOf } from "../alliances/alliances";
import { nowSeconds } from "../clock";
import { createFriendships, relationship } from "../friendships";
import { type Call, type Platform, type RouteGroup, signedIn } from "../routeGroup";
import { dayAt, seasonAt } from "../season/calendar";
import { createGroupAscent } from "../season/groupAscent";
import { GUIDE, MOUNTAIN } from "../season/mountain";
import { createSeasons, type Ranked } from "../season/seasons";
import { tierOf } from "../season/skill";
import { type Climb, climbOf, type GameRecord, stageOf } from "../season/standing";

const SHORT_BOARD = 10;
const LONG_BOARD = 100;
/** Number of climbers above and below a player that are sent. */
const NEIGHBOURS = 2;
const PAGE = 12;

/**
 * The current season, its rankings, and the results of earlier ones. Guests can read all but
 * personal data.
 */
export default function seasonCalls(platform: Platform): RouteGroup {
  const seasons = platform.part(createSeasons);
  const friendships = platform.part(createFriendships);
  const alliances = platform.part(createAlliances);
  const group = platform.part(createGroupAscent);

  function currentFor({ session }: Call): CurrentSeason {
    const account = session?.account;
    const now = nowSeconds();
    const climb = account && climbOf(account.standing, seasonAt(now).key);
    // The breaths left belong to one day. Counts stored on another day are out of date, so an
    // empty object is sent for them, as it is for guests.
    const isToday = climb?.breath.day === dayAt(now);
    return {
      season: seasons.current(),
      standing: account ? seasons.standingOf(account) : null,
      mountain: MOUNTAIN,
      guide: GUIDE,
      breaths: isToday ? Object.fromEntries(climb.breath.left) : {},
    };
  }

  function ascentFor(call: Call): AscentBoard {
    const me = call.session?.account;
    const climbers = seasons.climbers();
    // For a guest the id is undefined and the index is -1, which leads to no neighbours and a null
    // own entry.
    const mine = climbers.findIndex(({ publicId }) => publicId === me?.publicId);
    const friends = climbers.filter(({ publicId }) => {
      // Climbers carry only a public id, but a relationship is between accounts. A climber whose
      // id has no account is left out of the friends.
      const account = friendships.accounts.byPublicId.get(publicId);
      return me && account && relationship(friendships, me, account) === "friends";
    });
    return {
      season: seasons.current(),
      mountain: MOUNTAIN,
      ...pageOf(climbers.map(ascentEntry), call),
      neighbours: neighboursOf(climbers, mine).map(ascentEntry),
      friends: friends.map(ascentEntry),
      own: mine < 0 ? null : ascentEntry(climbers[mine]!),
    };
  }

  function ladderFor(call: Call): LadderBoard {
    const { gameId = "" } = call.params;
    const entries = seasons.ladder(gameId).map(ladderEntry);
    const me = call.session?.account.publicId;
    // Searched in the whole ladder and not in the page, so a player in place 250 still gets a rank
    // although at most 100 entries are sent.
    const own = entries.find(({ player }) => player.publicId === me);
    return {
      season: seasons.current(),
      gameId,
      ...pageOf(entries, call),
      own: own ? { player: own.player, rank: own.rank, points: own.points } : null,
    };
  }

  function alliancesFor({ session }: Call): AllianceBoard {
    const ranking = group.ranking();
    const mine = session && alliances.of(session.account.publicId);
    const listed = ranking.find(({ alliance }) => alliance.id === mine?.id);
    // An alliance that isn't in the ranking is still shown to its member, without a rank and at
    // height 0. Guests and players without an alliance get null.
    const unlisted = mine && { alliance: summaryOf(mine), rank: null, altitudeCm: 0 };
    return {
      season: seasons.current(),
      entries: ranking.slice(0, LONG_BOARD),
      own: listed ?? unlisted ?? null,
    };
  }

  function groupFor({ params, session }: Call): AllianceAscent {
    const alliance = allianceNamed(alliances, params.id);
    return { season: seasons.current(), ...group.of(alliance, session?.account) };
  }

  /** Ends seasons that are over before answering. */
  const afterReview =
    <Answer>(answer: (call: Call) => Answer) =>
    (call: Call): Answer => {
      // This has to come first, because the answers read the current season and its rankings,
      // which a review can change.
      seasons.review();
      return answer(call);
    };

  return {
    calls: {
      "GET /seasons/current": afterReview(currentFor),
      "GET /seasons/current/ascent": afterReview(ascentFor),
      "GET /seasons/current/ladders/:gameId": afterReview(ladderFor),
      "GET /seasons/current/alliances": afterReview(alliancesFor),
      "GET /alliances/:id/ascent": afterReview(groupFor),
      "GET /seasons/results": afterReview((call) => {
        // Personal results need a signed-in player, unlike the hall below, which guests can page
        // through too.
        const { results } = signedIn(call).account.standing;
        return { ...cursorPage(results, call), settling: seasons.settling() };
      }),
      "GET /seasons/hall": afterReview((call) => cursorPage(seasons.hall(), call)),
    },
  };
}

/**
 * The climbers around a player, and the next one who stands higher. That one can be far up the list
 * when many share a height.
 */
function neighboursOf(climbers: readonly Ranked<Climb>[], mine: number): readonly Ranked<Climb>[] {
  // An index of -1 finds nothing here, which is how guests and players who haven't climbed get an
  // empty list.
  const me = climbers[mine];
  if (!me) return [];
  // Without the lower bound of 0, a player near the top would produce a negative start, which
  // slice counts from the end. At index 1 the range is 0 to 4, which gives the player, one climber
  // above and two below.
  const near = climbers.slice(Math.max(0, mine - NEIGHBOURS), mine + NEIGHBOURS + 1);
  const { altitudeCm, arrowCm } = me.record;
  // The list runs from the highest climber down, so the last one who stands higher is the nearest.
  // With heights 500, 300, 300, 300, 300, equal arrows and the player at index 4, the near ones
  // are indexes 2 to 4 and the next one is index 0.
  const next = climbers.findLast(
    ({ record }) =>
      record.altitudeCm > altitudeCm ||
      (record.altitudeCm === altitudeCm && record.arrowCm > arrowCm),
  );
  return next && !near.includes(next) ? [next, ...near] : near;
}

function pageOf<Entry>(entries: readonly Entry[], { query }: Call) {
  // A board has no cursor: a client asks for the longer version of the same list. More than 100
  // entries keep hasMore true even then.
  const length = query.get("expanded") === "1" ? LONG_BOARD : SHORT_BOARD;
  return { entries: entries.slice(0, length), hasMore: entries.length > length };
}

/** The cursor is the season of the last entry sent. */
function cursorPage<Entry extends { season: { key: string } }>(
  list: readonly Entry[],
  { query }: Call,
): { entries: Entry[]; nextCursor: string | null } {
  // A missing, zero or unreadable number gives the usual page size, and a negative one gives 1, so
  // a page can't be empty while entries remain.
  const perPage = Math.max(1, Number(query.get("perPage")) || PAGE);
  // Without a cursor, or with one that matches no season, findIndex gives -1 and the page starts
  // at index 0.
  const from = list.findIndex(({ season }) => season.key === query.get("cursor")) + 1;
  const entries = list.slice(from, from + perPage);
  // With 30 entries and 12 per page, the pages start at 0, 12 and 24. The last one has 6 entries
  // and a null cursor.
  const hasMore = list.length > from + perPage;
  return { entries, nextCursor: hasMore ? entries.at(-1)!.season.key : null };
}

function ascentEntry({ card, place, record }: Ranked<Climb>): AscentEntry {
  const { altitudeCm, arrowCm } = record;
  return { player: card, rank: place, altitudeCm, arrowCm, ...stageOf(record) };
}

function ladderEntry({ card, place, record }: Ranked<GameRecord>): LadderEntry {
  // The tier is taken from the rounded points, so that it agrees with the number that the player
  // sees, even next to a tier's limit.
  const points = Math.round(record.skill.points);
  return { player: card, rank: place, tier: tierOf(points), points };
}
