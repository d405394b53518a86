/*
 * Marks accounts as online or offline and tells their friends. A presence call restarts the
 * account's timer, and when that runs out it calls the same setOnline with false, so silence and
 * signing off take one path.
 */
import type { Account } from "../accounts";
import { nowSeconds } from "../clock";
import { accountsWith, createFriendships } from "../friendships";
import { type Platform, type RouteGroup, signedIn } from "../routeGroup";
import { publishToUser } from "../userChannel";

/** Two missed heartbeats. */
const AWAY_AFTER_MS = 100_000;

/** Tracks who is online, and tells friends about changes. */
export default function presence(platform: Platform): RouteGroup {
  const friendships = platform.part(createFriendships);
  const timeouts = new Map<Account, NodeJS.Timeout>();

  function setOnline(account: Account, online: boolean): void {
    // Without this, the timer of an earlier heartbeat would mark an active player as away.
    clearTimeout(timeouts.get(account));
    timeouts.delete(account);
    // unref keeps a waiting timer from holding the process open.
    if (online) timeouts.set(account, setTimeout(setOnline, AWAY_AFTER_MS, account, false).unref());
    account.lastSeen = nowSeconds();
    // Repeated heartbeats stop here: lastSeen is already updated, but friends hear only about real
    // changes.
    if (account.online === online) return;
    account.online = online;
    const news = { publicId: account.publicId, online };
    for (const friend of accountsWith(friendships, account, "friends")) {
      publishToUser(platform, friend, "friend.presence", news);
    }
  }

  return {
    calls: {
      "POST /me/presence": (call) => setOnline(signedIn(call).account, true),
      "DELETE /me/presence": (call) => setOnline(signedIn(call).account, false),
      "POST /presence/pulse": () => {},
    },
  };
}
