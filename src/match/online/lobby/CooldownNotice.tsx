/*
 * Turns an end time into a translated countdown on a retry panel, whose button stays disabled
 * until no time is left.
 */
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useClockTicks } from "@/ui/foundations/useClockTicks";
import { RetryState } from "@/ui/surfaces/RetryState";

const MINUTE = 60;

interface CooldownNoticeProps {
  /** Epoch milliseconds. */
  until: number;
  onSearch: () => void;
}

/** Tells players who have left too many games when they can search again. */
export function CooldownNotice({ until, onSearch }: CooldownNoticeProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // Rounding up keeps the button disabled through the last partial second: 400 ms still count as
  // 1.
  const left = Math.ceil(useClockTicks(until) / 1000);
  // Minutes round up too, so 61 seconds read as 2 minutes while 59 stay seconds. The unit also
  // completes the text key below.
  const [unit, count] =
    left >= MINUTE
      ? (["minutes", Math.ceil(left / MINUTE)] as const)
      : (["seconds", left] as const);
  const time = t(`queue.cooldown.${unit}`, { count, n: format(count) });
  return (
    <div className="p-ds-gutter">
      <RetryState
        message={
          left > 0 ? t("matches.errors.queue_cooldown", { time }) : t("queue.cooldown.ready")
        }
        retryLabel={t("online.findMatch")}
        disabled={left > 0}
        onRetry={onSearch}
      />
    </div>
  );
}
