/*
 * Shows a climber's altitude as a bar towards the next goal, or as a line of text once the summit
 * is reached. Below the summit, the stretch between two camps is divided by stations, and the bar
 * covers just the leg that holds the current altitude. Heights stay in centimetres for the
 * arithmetic and become metres only in the texts.
 */
import "./ladder.css";
import { localeJoiner } from "@/core/joinForLocale";
import type { Ascent } from "@/domain/standing";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ProgressBar } from "@/ui/surfaces/ProgressBar";
import { legPosition, stationsOnLeg, toMetres } from "./altitude";

/**
 * From this camp on, the goal text names the summit instead of another camp: camp 4 leads to camp
 * 5, camp 5 to the summit.
 */
const LAST_CAMP = 5;

interface AscentProgressProps {
  ascent: Ascent;
  size?: "sm" | "md";
  className?: string;
}

/** Progress to the next camp; after the summit, how far the arrow flies. */
export function AscentProgress({ ascent, size = "md", className }: AscentProgressProps) {
  const { t, language } = useTranslation();
  const { format } = useNumberFormat();
  const { altitudeCm, camp } = ascent;
  const altitude = t("damavand.altitude", { n: format(toMetres(altitudeCm)) });
  // The hooks above must run before this early return, so that their order stays the same when an
  // ascent reaches the summit.
  if (ascent.summit) {
    return (
      <span className={joinClasses("ds-on-summit", className)} data-testid="ascent-progress">
        <Illustration name="arashArrow" icon="target" size="badge" />
        <span>{`${altitude}${localeJoiner(language)}${t("damavand.onSummit")}`}</span>
        <strong>{t("damavand.arrow", { n: format(toMetres(ascent.arrowCm)) })}</strong>
      </span>
    );
  }

  const stations = stationsOnLeg(ascent.floorCm, ascent.nextCm, camp === 0);
  // The bar starts at the floor of this leg, not at the foot of the mountain, so it begins again
  // from empty after each station.
  const leg = legPosition(stations, altitudeCm, ascent.floorCm, ascent.nextCm);
  // Rounded up so that a climber just below the goal never reads 0 metres: 55 cm left gives 1, and
  // 230 cm gives 3.
  const n = format(Math.ceil((leg.nextCm - altitudeCm) / 100));
  const goal = () => {
    // A station comes before the camp or summit, because `n` measures the distance to the end of
    // this leg.
    if (leg.station !== null) return t("damavand.toStation", { n, station: format(leg.station) });
    if (camp >= LAST_CAMP) return t("damavand.toSummit", { n });
    return t("damavand.toCamp", { n, camp: format(camp + 1) });
  };
  return (
    <ProgressBar
      size={size}
      className={className}
      tone="info"
      value={altitudeCm - leg.floorCm}
      max={Math.max(1, leg.nextCm - leg.floorCm)}
      label={t("damavand.progressLabel", {
        altitude: format(toMetres(altitudeCm)),
        next: goal(),
      })}
      caption={
        <span className="ds-meter-caption">
          <strong>{altitude}</strong>
          <span>{goal()}</span>
        </span>
      }
    />
  );
}
