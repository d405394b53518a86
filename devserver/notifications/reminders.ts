/*
 * Looks hourly for offline players with a pinned game who turned reminders on, and notifies them
 * through the notifications part, within limits kept in memory per account.
 */
import { type Account, createAccounts } from "../accounts";
import { nowSeconds, serverClock } from "../clock";
import type { Platform } from "../routeGroup";
import { createPins } from "../routes/savedGames";
import { settingsOf } from "../routes/settings";
import { createNotifications } from "./notifications";

/** Occasional reminders of a saved game, for players who have turned them on. */
export interface Reminders {
  review(): void;
}

const HOUR_MS = 3_600_000;
const DAY_S = 86_400;
const AWAY_S = 3 * DAY_S;
const APART_S = 7 * DAY_S;
const MOST = { count: 2, within: 30 * DAY_S } as const;

export function createReminders(platform: Platform): Reminders {
  const accounts = platform.part(createAccounts);
  const pins = platform.part(createPins);
  const { notify } = platform.part(createNotifications);
  const sentTo = new WeakMap<Account, number[]>();

  function review(): void {
    const now = nowSeconds();
    for (const account of accounts.byPublicId.values()) {
      const [gameId] = pins.get(account)?.keys() ?? [];
      // An account with no lastSeen counts as seen now, so it is never away.
      const isAway = !account.online && (account.lastSeen ?? now) < now - AWAY_S;
      if (!gameId || !isAway || !settingsOf(account).notifications?.reminders) continue;
      // Reminders sent on days 0 and 7 block further ones until day 30, when the first drops out
      // of the window.
      const sent = (sentTo.get(account) ?? []).filter((at) => at > now - MOST.within);
      if (sent.length >= MOST.count || sent.some((at) => at > now - APART_S)) continue;
      sentTo.set(account, [...sent, now]);
      notify(account, "game.reminder", { gameId });
    }
  }

  // The first pass comes an hour after creation, not at once.
  (function wait() {
    serverClock.after(HOUR_MS, () => {
      review();
      wait();
    });
  })();
  return { review };
}
