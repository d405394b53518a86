/*
 * Builds the list of players at a table and converts it for the game's host. `seatsUpTo` assigns
 * ids and seat numbers and leaves the person at each seat to a callback. `botRoster` uses it with
 * the current user at seat 0 and bots elsewhere, and `useBotRoster` does so inside a component,
 * drawing again when the user changes.
 */
import { useSyncExternalStore } from "react";
import { peekMe, subscribeMe } from "@/account/currentUser";
import { numberFormat } from "@/core/format";
import type { CurrentUser } from "@/domain/people";
import { type Translation, translation } from "@/i18n/translation";
import { useTranslation } from "@/i18n/useTranslation";
import type { HostPlayer } from "@/runtime/contract";
import { avatarSrc } from "@/ui/avatars/avatarSrc";
import type { MatchSeat } from "../matchSeat";

/** The player first, then the numbered bots. */
export function botRoster(
  seats: number,
  { t, language }: Translation = translation.get(),
  me: CurrentUser | null = peekMe(),
): MatchSeat[] {
  const { format } = numberFormat(language);
  // With 3 seats, this gives the player at seat 0 and bots numbered 1 and 2. An empty name falls
  // through to the username, then to the translated "you".
  return seatsUpTo(seats, (seat) =>
    seat === 0
      ? { ...(me && looksOf(me)), name: me?.name || me?.username || t("online.you") }
      : { name: `${t("online.bot")} ${format(seat)}`, isBot: true },
  );
}

export function useBotRoster(seats: number): MatchSeat[] {
  const me = useSyncExternalStore(subscribeMe, peekMe, () => null);
  return botRoster(seats, useTranslation(), me);
}

/** The same players in the form that the game's host expects. */
export function hostPlayers(roster: readonly MatchSeat[]): HostPlayer[] {
  return roster.map((player) => ({
    id: player.userId,
    name: player.name,
    seat: player.seat,
    avatarUrl: avatarSrc(player),
  }));
}

export function seatsUpTo(
  seats: number,
  personAt: (seat: number) => Omit<MatchSeat, "userId" | "seat">,
): MatchSeat[] {
  // Ids count from 1 and seats from 0, so seat 0 has `userId` 1. It is a number within this table,
  // not the id of an account.
  return Array.from({ length: seats }, (_, seat) => ({
    userId: seat + 1,
    seat,
    ...personAt(seat),
  }));
}

/**
 * Picks the fields one by one, so that nothing else from the account is spread into the seat.
 */
function looksOf({ avatar, avatarUrl, appearance, camp, summit, username }: CurrentUser) {
  return { avatar, avatarUrl, appearance, camp, summit, username };
}
