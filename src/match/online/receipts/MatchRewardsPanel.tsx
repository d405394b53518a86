/*
 * Lays out all reward details of one match under a labelled heading. One receipt feeds the view
 * beacon, the status and the sections, so they agree on what has loaded. The beacon watches the
 * heading, and no section is focused.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { RewardSections } from "./RewardSections";
import { RewardStatus } from "./RewardStatus";
import { useMatchReceipt } from "./useMatchReceipt";
import { useReceiptViewBeacon } from "./useReceiptViewBeacon";

interface MatchRewardsPanelProps {
  matchId: string;
  /** The id of the heading, which also labels the sheet around the panel. */
  headingId: string;
}

export function MatchRewardsPanel({ matchId, headingId }: MatchRewardsPanelProps) {
  const { t } = useTranslation();
  const receipt = useMatchReceipt(matchId);
  const seen = useReceiptViewBeacon(receipt);
  return (
    <section aria-labelledby={headingId} className="match-receipt">
      <h3 ref={seen} id={headingId}>
        {t("matchRewards.title")}
      </h3>
      <RewardStatus receipt={receipt} />
      <RewardSections receipt={receipt} focus={null} />
    </section>
  );
}
