/*
 * Opens an online game after the screen has mounted, returns it as state and leaves it on unmount.
 * The callbacks given to the game read the current setting through an effect event, so new
 * handlers reach it without opening it again. `namedSeats` completes the roster before it is
 * turned into the host's players.
 */
import { type RefObject, useEffect, useEffectEvent, useState } from "react";
import { numberFormat } from "@/core/format";
import { type Translation, translation } from "@/i18n/translation";
import { useToast } from "@/ui/toasts/useToast";
import type { MatchSeat } from "../matchSeat";
import { hostPlayers } from "../screen/roster";
import { type OnlinePlay, type OnlinePlaySetting, openOnlinePlay } from "./onlinePlay";

type Given = Omit<OnlinePlaySetting, "container" | "players" | "notify">;

/** Plays online until the screen unmounts. Null during the first render. */
export function useOnlinePlay(
  setting: Given,
  board: RefObject<HTMLElement | null>,
): OnlinePlay | null {
  const notify = useToast();
  const now = useEffectEvent(() => ({ ...setting, notify }));
  const [play, setPlay] = useState<OnlinePlay | null>(null);

  useEffect(() => {
    // These values are read only when the game is opened. A later change to them doesn't reach a
    // game that is already open.
    const { gameId, start, hiddenInformation } = now();
    const opened = openOnlinePlay({
      gameId,
      start,
      hiddenInformation,
      // The ref is read at each call, so the game gets the element that is mounted at that time.
      container: () => board.current,
      players: (roster) => hostPlayers(namedSeats(roster)),
      notify: (toast) => now().notify(toast),
      onExit: () => now().onExit(),
      onNeedLogin: () => now().onNeedLogin(),
      onOpenParty: () => now().onOpenParty(),
      onResumeElsewhere: (other) => now().onResumeElsewhere(other),
      onReturnTo: (matchId) => now().onReturnTo(matchId),
    });
    setPlay(opened);
    return () => opened.leave();
  }, [board]);
  return play;
}

/** Gives players without a name one that contains their seat number. */
export function namedSeats(
  roster: readonly MatchSeat[],
  { t, language }: Translation = translation.get(),
): MatchSeat[] {
  const { format } = numberFormat(language);
  return roster.map((player) => {
    const kind = player.isBot ? "online.bot" : "local.player";
    // Seats count from zero, so a nameless player in seat 2 gets the number 3. An empty name
    // counts as missing too.
    return { ...player, name: player.name || `${t(kind)} ${format(player.seat + 1)}` };
  });
}
