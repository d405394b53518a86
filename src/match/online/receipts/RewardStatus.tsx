/*
 * Puts the state of a receipt into words above its sections. A note covers what is missing, with a
 * retry button unless the device is offline or the receipt unavailable. A separate line gives the
 * reason when the rewards are known to be none.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import type { MatchReceipt } from "./useMatchReceipt";

/**
 * Explains why rewards are missing: they are still being calculated, couldn't be loaded, or there
 * are none.
 */
export function RewardStatus({ receipt }: { receipt: MatchReceipt }) {
  const { t } = useTranslation();
  const { rewards, offline, unavailable, busy, retry } = receipt;
  const text = statusOf(receipt);
  return (
    <>
      {text && (
        <div role="status" className="match-receipt__note">
          <p>{t(`matchRewards.${text}`)}</p>
          {!offline && !unavailable && (
            <Button size="sm" variant="ghost" disabled={busy} onClick={retry}>
              {t("common.retry")}
            </Button>
          )}
        </div>
      )}
      {rewards?.state === "none" && (
        <p>{t(`matchRewards.reason.${rewards.reason}`, { defaultValue: "" })}</p>
      )}
    </>
  );
}

/**
 * The first matching state wins. Being offline or having failed matters only while something is
 * pending, so a complete receipt gives null. If just the rank is missing, the text is
 * "rankPending".
 */
function statusOf(receipt: MatchReceipt): string | null {
  const { rewardsPending, rankPending, offline, unavailable, failed } = receipt;
  if (!rewardsPending && !rankPending && !unavailable) return null;
  if (offline) return "offline";
  if (unavailable) return "unavailable";
  if (failed) return "failed";
  return rewardsPending ? "pending" : "rankPending";
}
