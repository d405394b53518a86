import "@/ui/ladder/ranking.css";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";

interface RankGapProps {
  /** The other player's value minus the viewer's own. Altitudes and arrows are in centimetres. */
  difference: number;
  measure: "points" | "altitude" | "arrow";
}

const CM_PER_METRE = 100;

/** Shows how far another player is ahead of or behind the viewer. */
export function RankGap({ difference, measure }: RankGapProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const direction = difference === 0 ? "equal" : difference > 0 ? "ahead" : "behind";
  const distance = Math.abs(difference) / (measure === "points" ? 1 : CM_PER_METRE);
  return (
    <span className="ds-rank-row__gap">
      {t(`leaderboard.gap.${measure}.${direction}`, { n: format(distance) })}
    </span>
  );
}
