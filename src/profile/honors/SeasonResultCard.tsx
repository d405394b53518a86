/*
 * Shows one of the player's own past seasons: badges, height, final place and totals, with a
 * button to share them where there is something to show. The focus flag goes on to SeasonHeading,
 * which then takes keyboard focus and scrolls into view.
 */
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { SeasonResult } from "@/season/seasonRecords";
import { toMetres } from "@/ui/ladder/altitude";
import { CampBadge } from "@/ui/ladder/CampBadge";
import { HonorBadge } from "@/ui/ladder/HonorBadge";
import { SeasonHeading } from "./SeasonHeading";
import { ShareSeasonCardButton } from "./ShareSeasonCardButton";

interface SeasonResultCardProps {
  result: SeasonResult;
  /** The page was opened for this season. */
  focus: boolean;
}

/** The player's result in a past season. */
export function SeasonResultCard({ result, focus }: SeasonResultCardProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // Unlike in the hall, honor and camp badges can appear together. Sharing needs an honor or a
  // camp above 0, so a season with camp 0 and no honor has no button. A false focus becomes
  // undefined because React would otherwise write data-focus="false", which a plain attribute
  // selector still matches.
  const { season, honor, camp, summit, altitudeCm, arrowCm, place, results, wins, peakCm } = result;
  return (
    <li className="ds-card season-result" data-focus={focus || undefined}>
      <SeasonHeading season={season} focus={focus} />
      <div className="season-result__badges">
        {honor && <HonorBadge honor={honor} />}
        <CampBadge camp={camp} summit={summit} />
      </div>
      <p className="season-result__height">
        <strong>{t("damavand.altitude", { n: format(toMetres(altitudeCm)) })}</strong>
        {summit && <span>{t("damavand.arrow", { n: format(toMetres(arrowCm)) })}</span>}
      </p>
      <p>{t("damavand.hall.finalPlace", { n: format(place) })}</p>
      <p className="text-ds-muted text-ds-sm">
        {t("damavand.hall.record", {
          results: format(results),
          wins: format(wins),
          peak: format(toMetres(peakCm)),
        })}
      </p>
      {(camp > 0 || honor) && <ShareSeasonCardButton result={result} />}
    </li>
  );
}
