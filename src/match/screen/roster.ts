import { useSyncExternalStore } from "react";
import { peekMe, subscribeMe } from "@/account/currentUser";
import type { CurrentUser } from "@/domain/people";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { HostPlayer } from "@/runtime/contract";
import { avatarSrc } from "@/ui/avatars/avatarSrc";
import type { MatchSeat } from "../matchSeat";

/** The person first, then the bots by number. */
export function useBotRoster(seats: number): MatchSeat[] {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const me = useSyncExternalStore(subscribeMe, peekMe, () => null);
  return seatsUpTo(seats, (seat) =>
    seat === 0
      ? { ...(me && looksOf(me)), name: me?.name || me?.username || t("online.you") }
      : { name: `${t("online.bot")} ${format(seat)}`, isBot: true },
  );
}

/** People of whom nothing is known but their place. */
export function useLocalRoster(seats: number): MatchSeat[] {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  return seatsUpTo(seats, (seat) => ({ name: `${t("local.player")} ${format(seat + 1)}` }));
}

/** The same people as the game's table knows them. */
export function hostPlayers(roster: readonly MatchSeat[]): HostPlayer[] {
  return roster.map((player) => ({
    id: player.userId,
    name: player.name,
    seat: player.seat,
    avatarUrl: avatarSrc(player),
  }));
}

function seatsUpTo(
  seats: number,
  personAt: (seat: number) => Omit<MatchSeat, "userId" | "seat">,
): MatchSeat[] {
  return Array.from({ length: seats }, (_, seat) => ({
    userId: seat + 1,
    seat,
    ...personAt(seat),
  }));
}

function looksOf({ avatar, avatarUrl, appearance, camp, summit, username }: CurrentUser) {
  return { avatar, avatarUrl, appearance, camp, summit, username };
}
