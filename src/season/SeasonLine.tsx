/*
 * Shows a season's name and status in one line, joined for the current language. A live season
 * shows the days left. For other states the translation key is built from `recognitionState`, so a
 * new state also needs a text under `seasons.state`.
 */
import { joinForLocale } from "@/core/joinForLocale";
import type { Season } from "@/domain/standing";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { seasonName } from "./seasonName";

export function SeasonLine({ season }: { season: Season }) {
  const { t, language } = useTranslation();
  const { format } = useNumberFormat();
  const { recognitionState, daysLeft } = season;
  const parts = [
    t("eventsPage.seasonName", { name: seasonName(season, language) }),
    recognitionState === "live"
      ? t("eventsPage.daysLeft", { count: daysLeft, n: format(daysLeft) })
      : t(`seasons.state.${recognitionState}`),
  ];
  return (
    <p className="season-line">
      <Icon name="calendar" size="sm" />
      {joinForLocale(language, parts)}
    </p>
  );
}
