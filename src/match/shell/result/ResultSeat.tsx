/*
 * Renders one player of the result with face, name and press target. The face is hidden from
 * screen readers, which get the place, or the draw, and a note for bots from a separate text. `at`
 * decides how the player is named, and the viewer is marked as "you" in all three layouts.
 */
import type { CSSProperties } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { Icon } from "@/ui/icons/Icon";
import { SeatFace } from "../seats/SeatFace";
import { SeatPress } from "../seats/SeatPress";
import type { SeatView } from "../seats/seatView";

interface ResultSeatProps {
  seat: SeatView;
  color: string;
  /** One of two sides, a member of a team, or a row of the ranking. */
  at: "side" | "team" | "ranking";
  /**
   * Set for winners in a duel; rows of a ranking carry medals instead.
   */
  crowned: boolean;
  /** 0-based; null after a draw. */
  place: number | null;
}

export function ResultSeat({ seat, color, at, crowned, place }: ResultSeatProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // Compared with the seat's name below, so that a viewer whose name is already this word doesn't
  // see it twice. Otherwise a ranking row shows both, with a space between.
  const you = t("online.you");
  // Team members get no name here because `GroupText` lists the names of the whole team.
  const showsName = at === "ranking" || (at === "side" && !seat.isYou);
  return (
    <span className="game-result-seat" data-at={at} data-you={seat.isYou || undefined}>
      <span
        className="game-result-face"
        style={{ "--ring": color } as CSSProperties}
        aria-hidden="true"
      >
        <SeatFace view={seat} />
        {crowned && <Icon name="crownHost" className="game-result-crown" />}
      </span>
      <span className="game-result-name">
        {showsName && <PlayerName appearance={seat.appearance}>{seat.name}</PlayerName>}
        {seat.isYou && seat.name !== you && showsName && " "}
        {seat.isYou && !(showsName && seat.name === you) && (
          <span className={at === "team" ? "game-seat__you" : undefined}>{you}</span>
        )}
        {seat.out && <span className="game-result-left">{t("match.result.left")}</span>}
      </span>
      <span className="sr-only">
        {place === null
          ? t("match.result.drawRow")
          : t("match.result.placeLabel", { n: format(place + 1) })}
        {seat.isBot && ` ${t("online.bot")}`}
      </span>
      <SeatPress view={seat} />
    </span>
  );
}
