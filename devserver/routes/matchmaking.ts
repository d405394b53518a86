/*
 * Finds opponents for players who queue for up to three games at once. Queueing stores a search,
 * then tries each game in turn: groupFor collects waiting players who get along, and a full group
 * is seated at once. Otherwise the search stays in the shared map, and a timer later starts its
 * first game with bots in the free seats. Status polls keep a search alive. A search must leave
 * through end, which cancels its timer, removes it and announces the new queue lengths.
 */
import { randomUUID } from "node:crypto";
import { DEVICE_PROFILES } from "../../src/device/profiles";
import { type Account, cardOf } from "../accounts";
import { serverClock } from "../clock";
import { textOf } from "../fields";
import { createFriendships, isBlocked } from "../friendships";
import { createMatches, hasRules, type Match, seatedAccount } from "../matches/matches";
import { createQueueBots } from "../matches/queueBots";
import { createParties } from "../party/parties";
import { type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";

/** A player who is looking for opponents, in one or several games at once. */
interface Search {
  id: string;
  account: Account;
  /**
   * In the order of preference: the first is the one that bots fill, and the one that the status
   * describes in full.
   */
  games: string[];
  /** When the player last polled. */
  seenAt: number;
  /**
   * Cancels the timer that would bring in the bots.
   */
  stopWaiting(): void;
}

/** A developer may be the only player, so bots fill the seats after this time. */
const BOTS_AFTER_S = 5;
/**
 * A search that hasn't been polled for longer than two minutes is dropped.
 */
const SILENT_MS = 120_000;
const MAX_GAMES = 3;

export default function matchmaking(platform: Platform): RouteGroup {
  const matches = platform.part(createMatches);
  const parties = platform.part(createParties);
  const friendships = platform.part(createFriendships);
  const bots = platform.part(createQueueBots);
  // Holds at most one search per account. The map's insertion order is the waiting order, on which
  // groupFor relies.
  const searches = new Map<Account, Search>();
  // Counts over all matches, so that each seated bot gets a number of its own.
  let botsSeated = 0;
  let botsAfterMs = BOTS_AFTER_S * 1000;

  // The game must have a device profile; gamesOf refuses unknown games before this is reached.
  const requiredFor = (gameId: string) => DEVICE_PROFILES[gameId]!.capacity.min;

  function waitingFor(gameId: string): Search[] {
    const now = serverClock.now();
    // Silent searches are removed here, when somebody asks, and not by a timer. Deleting from a
    // Map while iterating over it is allowed.
    for (const search of searches.values()) if (now - search.seenAt > SILENT_MS) end(search);
    return [...searches.values()].filter(({ games }) => games.includes(gameId));
  }

  function end(search: Search): void {
    // A search that has already ended, or was replaced by a newer one of the same account, is left
    // alone. Without this check, ending it would delete the newer search.
    if (searches.get(search.account) !== search) return;
    search.stopWaiting();
    // Happens before publishing, so that the new counts leave this player out.
    searches.delete(search.account);
    for (const gameId of search.games) publishQueue(gameId);
  }

  function publishQueue(gameId: string): void {
    // Counts the map directly and doesn't use waitingFor, which may call end and so come back
    // here.
    const waiting = [...searches.values()].filter(({ games }) => games.includes(gameId)).length;
    const news = { waiting, required: requiredFor(gameId) };
    platform.publish(`matchmaking.${gameId}`, "queue.changed", news);
  }

  /**
   * The player and the longest-waiting others, up to the number that the game needs. Leaves out
   * players who have blocked one another.
   */
  function groupFor(search: Search, gameId: string): Search[] {
    const group = [search];
    for (const other of waitingFor(gameId)) {
      // Each candidate is checked against the whole group and not just against the searcher. If A
      // and B wait in this order, and one has blocked the other, A is taken and B is passed over.
      // The first condition leaves out the searcher, who is in the map too.
      const isWelcome = group.every(
        (one) => one !== other && !isBlocked(friendships, one.account, other.account),
      );
      if (isWelcome && group.length < requiredFor(gameId)) group.push(other);
    }
    // Players sit in the order in which they started waiting.
    return [...group.slice(1), search];
  }

  async function seat(gameId: string, players: readonly Search[]): Promise<Match> {
    // Done before the match starts, so that nobody can be seated in a second game while the start
    // is awaited.
    for (const search of players) end(search);
    const people = players.map(({ account }) => seatedAccount(account));
    // A game for two with one player gets one bot; a full group gives a length of 0 and no bots.
    const others = Array.from({ length: requiredFor(gameId) - people.length }, () =>
      bots.seat(botsSeated++),
    );
    return matches.start(gameId, [...people, ...others], "matchmaking");
  }

  function queueStatus(search: Search) {
    const counts = (gameId: string) => {
      const waiting = waitingFor(gameId).length;
      const required = requiredFor(gameId);
      // Found is capped: with three waiting for a game of two, it is 2.
      return { waiting, required, found: Math.min(waiting, required) };
    };
    const [gameId = "", ...also] = search.games;
    const { waiting, required } = counts(gameId);
    return {
      searchId: search.id,
      waiting,
      required,
      players: waitingFor(gameId)
        .slice(0, required)
        .map(({ account }) => cardOf(account)),
      also: also.map((id) => ({ gameId: id, ...counts(id) })),
    };
  }

  function gamesOf({ body }: Call): string[] {
    const also = Array.isArray(body.alsoGameIds) ? body.alsoGameIds : [];
    // Duplicates go before the cut, so they don't use up places: hex, hex, chess gives two games.
    // A single unknown game refuses the whole request.
    const games = [...new Set([body.gameId, ...also].map(textOf))].slice(0, MAX_GAMES);
    return games.every(hasRules) ? games : refuse(422, { message: "matches.errors.unknown_game" });
  }

  return {
    controls: {
      /** Sets the seconds until bots join, so that people find each other on slow machines. */
      "POST /bots": ({ query }) => {
        // Without a value, the default of 5 seconds returns. Searches that already wait keep their
        // old timer.
        botsAfterMs = Number(query.get("after") ?? BOTS_AFTER_S) * 1000;
      },
    },
    calls: {
      "GET /matchmaking/waiting": (call) => {
        signedIn(call);
        const games = new Set([...searches.values()].flatMap((search) => search.games));
        return { games: Object.fromEntries([...games].map((id) => [id, waitingFor(id).length])) };
      },
      "POST /matchmaking/queue": async (call) => {
        const { account } = signedIn(call);
        const games = gamesOf(call);
        if (matches.runningOf(account)) refuse(409, { message: "matches.errors.already_playing" });
        parties.release(account);
        const replaced = searches.get(account);
        // Cancels the old timer as well. The new search goes to the end of the waiting order.
        if (replaced) end(replaced);

        // The callback gathers its group when the timer fires, so it includes players who came
        // later.
        const search: Search = {
          id: randomUUID(),
          account,
          games,
          seenAt: serverClock.now(),
          // Starts with the players found so far. Bots take the other seats.
          stopWaiting: serverClock.after(
            botsAfterMs,
            () => void seat(games[0]!, groupFor(search, games[0]!)),
          ),
        };
        // Must be stored before any seating, as end ignores a search that isn't in the map, and
        // its timer would keep running.
        searches.set(account, search);
        // The first game that fills up wins, and seating ends the search for the others too.
        for (const gameId of games) {
          const players = groupFor(search, gameId);
          if (players.length < requiredFor(gameId)) continue;
          const { id } = await seat(gameId, players);
          return { status: "matched", matchId: id, gameId };
        }
        for (const gameId of games) publishQueue(gameId);
        return { status: "queued", ...queueStatus(search), maxGames: MAX_GAMES };
      },
      "POST /matchmaking/status": (call) => {
        const search = searches.get(signedIn(call).account);
        // Another tab may have started a search for another game.
        if (!search?.games.includes(textOf(call.body.gameId))) return { searching: false };
        // Polling is what keeps the search from being dropped as silent.
        search.seenAt = serverClock.now();
        return { searching: true, ...queueStatus(search) };
      },
      "DELETE /matchmaking/queue": (call) => {
        const { account } = signedIn(call);
        const { gameId, searchId } = call.body;
        const search = searches.get(account);
        // A tab with an outdated searchId can't cancel a newer search. Without an id, the current
        // search ends, whichever it is.
        if (search && (searchId === undefined || searchId === search.id)) {
          end(search);
          return { status: "left" };
        }
        // The search may have turned into a match just before the player left; the answer then
        // names that match instead of claiming that the player is idle.
        const found = matches.runningOf(account, textOf(gameId));
        return found ? { status: "matched", matchId: found.id } : { status: "idle" };
      },
    },
  };
}
