/*
 * Words the highlight chosen for a receipt as one line with a fitting picture. The choice is made
 * by the caller; here its kind only selects text, picture or climber. The kind is also written on
 * the paragraph as a data attribute, which is absent without a highlight.
 */
import type { ReactNode } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { StagePicture } from "@/ui/ladder/CampBadge";
import { ClimberLine } from "./ClimberLine";
import type { RewardHighlight } from "./rewardHighlight";

export function ReceiptHighlight({ highlight }: { highlight: RewardHighlight | null }) {
  return (
    <p className="match-receipt__highlight" data-kind={highlight?.kind}>
      <Line highlight={highlight} />
    </p>
  );
}

/**
 * Each case reads only the fields that its kind carries, so the switch must stay on the kind for
 * the types to narrow.
 */
function Line({ highlight }: { highlight: RewardHighlight | null }): ReactNode {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const withPicture = (picture: ReactNode, text: string) => (
    <>
      {picture}
      {text}
    </>
  );
  switch (highlight?.kind) {
    case "rankDecision": {
      // A decision without a text leaves just the icon.
      const text = t(`rank.decision.${highlight.decision}`, { defaultValue: "" });
      return withPicture(<Icon name="info" size="sm" />, text);
    }
    case "gateClosed":
      return withPicture(<Icon name="lock" size="sm" />, t("damavand.receipt.gateClosed"));
    case "summit":
      return withPicture(<StagePicture camp={0} summit />, t("damavand.receipt.reachedSummit"));
    case "camp": {
      const { camp } = highlight;
      const text = t("matchRewards.highlight.camp", { n: format(camp) });
      return withPicture(<StagePicture camp={camp} />, text);
    }
    case "station": {
      const text = t("damavand.receipt.reachedStation", { n: format(highlight.station) });
      return withPicture(<Icon name="flag" size="sm" />, text);
    }
    case "mission": {
      const { count } = highlight;
      // The count goes in twice, formatted for display and as a plain number.
      const text = t("matchRewards.highlight.mission", { n: format(count), count });
      return withPicture(<Icon name="missions" size="sm" />, text);
    }
    case "overtook":
      return <ClimberLine entry={highlight.entry} />;
    case "next":
      // The distance sets the next climber apart from one already overtaken.
      return <ClimberLine entry={highlight.entry} aheadCm={highlight.aheadCm} />;
    default:
      // Reached with a null highlight, so the line shows the general title.
      return t("matchRewards.title");
  }
}
