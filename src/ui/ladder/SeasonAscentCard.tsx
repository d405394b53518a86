/*
 * Shows a climb for the season in one of two forms, with the same title, camp badge, progress and
 * text about the player's place. If `onOpen` is given, the result is a `LobbyBand` with the
 * mountain picture that calls it when pressed; otherwise it is a plain box with no press handler.
 */
import "./ladder.css";
import type { Ascent } from "@/domain/standing";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { LobbyBand } from "@/ui/lobby/LobbyBand";
import { AscentProgress } from "./AscentProgress";
import { CampBadge } from "./CampBadge";
import { mountainSrc } from "./mountainSrc";

interface SeasonAscentCardProps {
  ascent: Ascent;
  /** The card shows the player's own progress. */
  own?: boolean;
  onOpen?: () => void;
  className?: string;
}

export function SeasonAscentCard({ ascent, own = true, onOpen, className }: SeasonAscentCardProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const { place, results, camp, summit } = ascent;
  const title = t("damavand.thisSeason");
  // Compares `place` with null instead of testing its truth, so a place of 0 would still be shown
  // as a number. Without a place, 2 `results` give the pending text and 0 `results` the not-placed
  // text. `own` changes just the wording of those two.
  const placeText = () => {
    if (place !== null) return t("leaderboard.place", { n: format(place) });
    if (results > 0) return t(own ? "damavand.placePending" : "profile.playerPending");
    return t(own ? "damavand.notPlaced" : "profile.playerNotPlaced");
  };
  if (!onOpen) {
    return (
      <div className={joinClasses("ds-ascent-card", className)} data-testid="ascent-panel">
        <span className="ds-ascent-card__head">
          <strong>{title}</strong>
          <CampBadge camp={camp} summit={summit} size="sm" />
        </span>
        <AscentProgress ascent={ascent} />
        <p className="text-ds-muted text-ds-xs">{placeText()}</p>
      </div>
    );
  }
  return (
    <LobbyBand
      title={title}
      name={t("profile.seeMountain")}
      sceneSrc={mountainSrc}
      onClick={onOpen}
      className={className}
    >
      <span className="ds-ascent-card__head" data-testid="ascent-panel">
        <CampBadge camp={camp} summit={summit} size="sm" />
        <span>{placeText()}</span>
      </span>
      <AscentProgress ascent={ascent} size="sm" />
    </LobbyBand>
  );
}
