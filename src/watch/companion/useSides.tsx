/*
 * Turns the seats of a prediction side into what a spectator sees: the names joined into one list
 * for the current language, and a portrait that combines the players' faces with those names. Both
 * results look the players up by seat, so the order of `players` doesn't matter.
 */
import type { ReactNode } from "react";
import { isolateText } from "@/core/format";
import { useListFormat, useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { MatchSeat } from "@/match/matchSeat";
import type { PredictionSide } from "@/match/online/companion/records";
import { SeatFace } from "@/match/shell/seats/SeatFace";

/** Names and portraits of the sides of a match. */
export function useSides(players: readonly MatchSeat[]) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const list = useListFormat();

  const playerAt = (seat: number) => players.find((player) => player.seat === seat);
  const nameAt = (seat: number) => {
    const player = playerAt(seat);
    // An empty name falls through to the username, and an empty username to a numbered label.
    // Seats count from 0 but are shown from 1, so seat 2 without either name gets the number 3.
    return player?.name || player?.username || `${t("local.player")} ${format(seat + 1)}`;
  };
  const namesOf = ({ seats }: PredictionSide) =>
    list.format(seats.map((seat) => isolateText(nameAt(seat))));

  return {
    namesOf,
    portraitOf: (side: PredictionSide): ReactNode => (
      <>
        <span className="spectator-companion__faces" aria-hidden="true">
          {side.seats.map((seat) => {
            // A seat without a player keeps an empty span here, while its name still comes out as
            // the numbered label.
            const player = playerAt(seat);
            return <span key={seat}>{player && <SeatFace view={player} />}</span>;
          })}
        </span>
        {/* `auto`, so that a long name in another script is cut off at its end. */}
        <span
          dir={side.seats.length === 1 ? "auto" : undefined}
          className="spectator-companion__names"
        >
          {namesOf(side)}
        </span>
      </>
    ),
  };
}
