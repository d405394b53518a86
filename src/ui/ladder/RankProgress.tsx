/*
 * Shows either text or a bar, depending on whether the ladder has a settled tier. Without one, the
 * text counts the matches played or says that the placement is pending. With one, the bar runs
 * from the floor of the tier to the start of the next.
 */
import "./ladder.css";
import type { Ladder } from "@/domain/standing";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { ProgressBar } from "@/ui/surfaces/ProgressBar";

interface RankProgressProps {
  ladder: Ladder;
  className?: string;
}

/** Progress to the next tier, or to the first one. */
export function RankProgress({ ladder, className }: RankProgressProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const { points, provisional, tierFloor, matches, requiredMatches, next } = ladder;
  // The null check also narrows `tierFloor` to a number for the subtraction below.
  if (provisional || tierFloor === null) {
    const isCounted = matches >= requiredMatches;
    const counts = { played: format(matches), required: format(requiredMatches) };
    return (
      <p className={joinClasses("text-ds-muted text-ds-sm", className)}>
        {isCounted ? t("rank.placementPending") : t("rank.placementProgress", counts)}
      </p>
    );
  }

  // With a floor of 1000, the next tier at 1200 and 1150 points, 50 remain and the bar shows 150
  // of 200. Points past the next tier give 0 instead of a negative number. In the top tier the bar
  // is full, at 1 of 1.
  const remaining = next ? Math.max(0, next.at - points) : 0;
  const goal = next
    ? t("rank.toNext", {
        count: remaining,
        n: format(remaining),
        tier: t(`rank.tier.${next.tier}`),
      })
    : t("rank.topTier");
  return (
    <ProgressBar
      size="sm"
      className={className}
      tone={next ? "reward" : "special"}
      value={next ? Math.max(0, points - tierFloor) : 1}
      max={next ? Math.max(1, next.at - tierFloor) : 1}
      label={goal}
      caption={
        <span className="ds-meter-caption">
          <strong>{t("rank.pointsValue", { count: points, n: format(points) })}</strong>
          <span>{goal}</span>
        </span>
      }
    />
  );
}
