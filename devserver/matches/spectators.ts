import type { Account } from "../accounts";
import { serverClock } from "../clock";
import { createFriendships, isBlocked, relationship } from "../friendships";
import { createParties } from "../party/parties";
import { type Call, type Platform, refuse, signedIn } from "../routeGroup";
import { createStatusBoard, isSwitchedOff } from "../statusBoard";
import { createMatches, type Match } from "./matches";

/** Controls who may watch a match, and counts its spectators. */
export interface Spectators {
  /** Returns the error key if this player may not watch the match, otherwise null. */
  obstacleTo(match: Match, viewer: Account): string | null;
  /** Returns the match and the caller; refuses callers who may not watch it. */
  watched(call: Call): { match: Match; account: Account };
  /** Whether the player may subscribe to their channel of the match. */
  admit(match: Match, viewer: Account): boolean;
  /** Heartbeat of a tab that shows the match. */
  beat(match: Match, viewer: Account, tab: string): void;
  leave(match: Match, viewer: Account, tab: string): void;
  /**
   * Call after a change of permissions: ends the channels of spectators who may no longer watch.
   */
  review(): void;
}

/** Three missed heartbeats. */
const SILENT_MS = 45_000;
/** Timers can fire slightly early. */
const SLACK_MS = 50;

export function createSpectators(platform: Platform): Spectators {
  const matches = platform.part(createMatches);
  const friendships = platform.part(createFriendships);
  const parties = platform.part(createParties);
  const status = platform.part(createStatusBoard);
  /** Subscribed spectators. */
  const followers = new Map<Match, Set<Account>>();
  /** Time of the last heartbeat of each tab, per spectator. */
  const beats = new WeakMap<Match, Map<Account, Map<string, number>>>();

  function obstacleTo(match: Match, viewer: Account): string | null {
    if (isSwitchedOff(status, "spectate")) return "switches.off.spectate";
    const people = match.seats.flatMap(({ account }) => account ?? []);
    const isOpen =
      !people.includes(viewer) &&
      people.every((player) => allowsWatching(player) && !isBlocked(friendships, player, viewer)) &&
      (match.source === "matchmaking" || isAmongFriends(match, people, viewer));
    return isOpen ? null : "matches.errors.not_watchable";
  }

  /** Matches of a party are open to its members and to friends of the players. */
  function isAmongFriends(match: Match, people: readonly Account[], viewer: Account): boolean {
    const isFriend = (player: Account) => relationship(friendships, viewer, player) === "friends";
    const isTheirs = [...parties.all].some(
      (party) =>
        (party.match === match || party.lastMatch === match) && party.members.includes(viewer),
    );
    return isTheirs || people.some(isFriend);
  }

  /** Sends an event to all spectators who may still watch. */
  function publish(match: Match, event: string, data: unknown): void {
    for (const viewer of followers.get(match) ?? []) {
      if (obstacleTo(match, viewer)) close(match, viewer);
      else platform.publish(`private-${watchChannelOf(match, viewer)}`, event, data);
    }
  }

  function close(match: Match, viewer: Account): void {
    followers.get(match)?.delete(viewer);
    platform.publish(`private-${watchChannelOf(match, viewer)}`, "spectate.closed", {});
    if (beats.get(match)?.delete(viewer)) count(match);
  }

  function count(match: Match): void {
    const since = serverClock.now() - SILENT_MS;
    const here = beats.get(match) ?? new Map<Account, Map<string, number>>();
    for (const [viewer, tabs] of here) {
      for (const [tab, seenAt] of tabs) if (seenAt <= since) tabs.delete(tab);
      if (tabs.size === 0) here.delete(viewer);
    }
    const { audience } = match;
    if (audience.count === here.size) return;
    audience.count = here.size;
    audience.peak = Math.max(audience.peak, here.size);
    audience.version += 1;
    const news = { count: audience.count, version: audience.version };
    platform.publish(`presence-match.${match.id}`, "spectators.changed", news);
    publish(match, "spectators.changed", news);
  }

  function review(): void {
    for (const [match, viewers] of followers) {
      for (const viewer of viewers) if (obstacleTo(match, viewer)) close(match, viewer);
    }
  }

  status.onChanged.add(review);
  matches.onChanged.add((match, push) => publish(match, "state.updated", push));
  matches.onEnded.add((match, end) => {
    publish(match, "match.ended", end);
    followers.delete(match);
  });

  return {
    obstacleTo,
    watched(call) {
      const { account } = signedIn(call);
      const match = matches.byId.get(call.params.id ?? "");
      if (!match) refuse(404, { message: "matches.errors.not_found" });
      const obstacle = obstacleTo(match, account);
      return obstacle ? refuse(403, { message: obstacle }) : { match, account };
    },
    admit(match, viewer) {
      if (obstacleTo(match, viewer)) return false;
      if (!match.referee.ended) {
        followers.set(match, (followers.get(match) ?? new Set()).add(viewer));
      }
      return true;
    },
    beat(match, viewer, tab) {
      const here = beats.get(match) ?? new Map<Account, Map<string, number>>();
      beats.set(match, here);
      here.set(viewer, (here.get(viewer) ?? new Map()).set(tab, serverClock.now()));
      serverClock.after(SILENT_MS + SLACK_MS, () => count(match));
      count(match);
    },
    leave(match, viewer, tab) {
      beats.get(match)?.get(viewer)?.delete(tab);
      count(match);
    },
    review,
  };
}

/** One channel per spectator, so that a single one can be excluded. */
export function watchChannelOf(match: Match, viewer: Account): string {
  return `watch.${match.id}.${viewer.publicId}`;
}

function allowsWatching({ settings }: Account): boolean {
  return settings.privacy?.allowLiveSpectating !== false;
}
