import { useEffect, useRef } from "react";
import type { Season } from "@/domain/standing";
import { useDateTimeFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { seasonName } from "@/season/seasonName";

interface SeasonHeadingProps {
  season: Season;
  /** The page was opened for this season. */
  focus?: boolean;
}

export function SeasonHeading({ season, focus = false }: SeasonHeadingProps) {
  const { t, language } = useTranslation();
  const { format } = useDateTimeFormat({ year: "numeric", month: "short", day: "numeric" });
  const heading = useRef<HTMLHeadingElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once per season.
  useEffect(() => {
    if (!focus) return;
    heading.current?.focus({ preventScroll: true });
    heading.current?.scrollIntoView({ block: "center" });
  }, [focus, season.key]);
  return (
    <header>
      <h3 ref={heading} tabIndex={-1} className="font-extrabold text-ds-lg outline-none">
        {seasonName(season, language)}
      </h3>
      <p className="text-ds-muted text-ds-xs">
        {t("seasons.period", {
          start: format(season.startsAt * 1000),
          // The end is the start of the next season, so go back a moment to get the last day.
          end: format(season.endsAt * 1000 - 1),
        })}
      </p>
    </header>
  );
}
