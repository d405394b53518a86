import type { ReactNode } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { campArtwork } from "@/ui/artwork/rankArtwork";
import { Icon } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";
import type { RewardHighlight } from "./rewardHighlight";

/** The one thing about a match's rewards that is worth a line. */
export function ReceiptHighlight({ highlight }: { highlight: RewardHighlight | null }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const [icon, text] = lineOf();
  return (
    <p className="match-receipt__highlight" data-kind={highlight?.kind}>
      {icon}
      {text}
    </p>
  );

  function lineOf(): [ReactNode, string] {
    switch (highlight?.kind) {
      case "rankDecision":
        return [
          <Icon key="i" name="info" size="sm" />,
          t(`rank.decision.${highlight.decision}`, { defaultValue: "" }),
        ];
      case "gateClosed":
        return [<Icon key="i" name="lock" size="sm" />, t("damavand.receipt.gateClosed")];
      case "summit":
        return [picture("summit"), t("damavand.receipt.reachedSummit")];
      case "camp": {
        const { camp } = highlight;
        const name = campArtwork[camp as keyof typeof campArtwork] ?? "camp1";
        return [picture(name), t("matchRewards.highlight.camp", { n: format(camp) })];
      }
      case "mission": {
        const { count } = highlight;
        const text = t("matchRewards.highlight.mission", { n: format(count), count });
        return [<Icon key="i" name="missions" size="sm" />, text];
      }
      default:
        return [null, t("matchRewards.title")];
    }
  }
}

const picture = (name: "summit" | (typeof campArtwork)[keyof typeof campArtwork]) => (
  <Illustration name={name} icon="mountain" size="badge" />
);
