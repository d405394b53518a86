import type { CSSProperties } from "react";
import { useCountdownFormat, useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useClockTicks } from "@/ui/foundations/useClockTicks";
import { Icon } from "@/ui/icons/Icon";

/** The clock of a turn. */
export interface TurnClock {
  /** End of the turn on this device's clock (epoch ms); null for none. */
  deadline: number | null;
  /** The full length of a turn. */
  turnSeconds: number;
  /** Time left at which the clock begins to warn. */
  urgentMs?: number;
  /** It shows the time that was left. */
  stopped?: boolean;
}

const URGENT_MS = 5000;

/** Counts down to the end of a turn. */
export function SeatTimer({
  deadline,
  turnSeconds,
  urgentMs = URGENT_MS,
  stopped = false,
}: TurnClock) {
  const { t } = useTranslation();
  const whole = useNumberFormat({ useGrouping: false });
  const countdown = useCountdownFormat();
  const remaining = useClockTicks(stopped ? null : deadline, urgentMs);
  if (deadline === null) return null;

  const seconds = Math.ceil(remaining / 1000);
  const share = Math.min(1, remaining / (Math.max(1, turnSeconds) * 1000));
  const urgent = remaining <= urgentMs;
  return (
    <span
      className="game-seat-timer"
      role="timer"
      data-urgent={urgent}
      data-testid="turn-timer"
      style={{ "--left": share } as CSSProperties}
    >
      <Icon name={urgent ? "warning" : "timer"} size="sm" className="game-seat-clock-icon" />
      <bdi dir="ltr" className="game-seat-seconds" aria-hidden="true">
        {countdown(seconds)}
      </bdi>
      <span className="game-seat-clock-track" aria-hidden="true">
        <span data-motion="" />
      </span>
      <span className="sr-only" data-testid="turn-seconds">
        {t("match.secondsLeft", { seconds: whole.format(seconds) })}
      </span>
    </span>
  );
}
