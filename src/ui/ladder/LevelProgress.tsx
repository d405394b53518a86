/*
 * Stacks a player's level, the progress within it and, if the standing has an ascent, the card for
 * the season. The level text is both the visible heading and the label of the bar, so the two
 * can't differ.
 */
import type { PlayerStanding } from "@/domain/standing";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { ProgressBar } from "@/ui/surfaces/ProgressBar";
import { SeasonAscentCard } from "./SeasonAscentCard";

interface LevelProgressProps {
  /**
   * `levelProgress` is a fraction of the current level, while `xp` is shown as a plain number and
   * doesn't affect the bar. A fraction of 0.456 fills 46 of 100.
   */
  standing: Pick<PlayerStanding, "level" | "levelProgress" | "xp" | "ascent">;
  className?: string;
}

export function LevelProgress({ standing, className }: LevelProgressProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const { level, levelProgress, xp, ascent } = standing;
  const title = t("rank.level", { n: format(level) });
  return (
    <div className={joinClasses("flex flex-col gap-2", className)}>
      <p className="font-extrabold text-ds-sm">{title}</p>
      <ProgressBar
        tone="info"
        value={Math.round(levelProgress * 100)}
        max={100}
        label={title}
        caption={t("rank.xp", { n: format(xp) })}
      />
      {ascent && <SeasonAscentCard ascent={ascent} />}
    </div>
  );
}
