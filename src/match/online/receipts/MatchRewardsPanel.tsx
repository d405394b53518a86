import { useTranslation } from "@/i18n/useTranslation";
import { RewardSections } from "./RewardSections";
import { RewardStatus } from "./RewardStatus";
import { useMatchReceipt } from "./useMatchReceipt";
import { useReceiptViewBeacon } from "./useReceiptViewBeacon";

interface MatchRewardsPanelProps {
  matchId: string;
  /** The sheet around the panel is named by its heading. */
  headingId: string;
}

/** What a match of the player's history has earned. */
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
