import { useRef, useState } from "react";
import { useCountdownFormat, useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useClock } from "@/ui/foundations/useClockTicks";
import { Icon } from "@/ui/icons/Icon";

export interface TurnClock {
  /** End of the turn by this device's clock (epoch ms); null for none. */
  deadline: number | null;
  turnSeconds: number;
  /** Remaining time at which the timer starts to warn. */
  urgentMs?: number;
  /** Freezes the timer. */
  stopped?: boolean;
}

const URGENT_MS = 5000;

export function SeatTimer({
  deadline,
  turnSeconds,
  urgentMs = URGENT_MS,
  stopped = false,
}: TurnClock) {
  const { t } = useTranslation();
  const whole = useNumberFormat({ useGrouping: false });
  const countdown = useCountdownFormat();
  const clock = useRef<HTMLSpanElement>(null);
  const shown = useRef<HTMLElement>(null);
  const spoken = useRef<HTMLSpanElement>(null);
  const [urgent, setUrgent] = useState(false);
  // Updates the DOM directly. Rendering with React would take twice as long, each second, during
  // board animations.
  useClock(
    stopped ? null : deadline,
    (remaining) => {
      const seconds = Math.ceil(remaining / 1000);
      const share = Math.min(1, remaining / (Math.max(1, turnSeconds) * 1000));
      clock.current!.style.setProperty("--left", `${share}`);
      shown.current!.textContent = countdown(seconds);
      spoken.current!.textContent = t("match.secondsLeft", { seconds: whole.format(seconds) });
      setUrgent(remaining <= urgentMs);
    },
    urgentMs,
  );
  if (deadline === null) return null;

  return (
    <span
      ref={clock}
      className="game-seat-timer"
      role="timer"
      data-urgent={urgent}
      data-testid="turn-timer"
    >
      <Icon name={urgent ? "warning" : "timer"} size="sm" className="game-seat-clock-icon" />
      <bdi ref={shown} dir="ltr" className="game-seat-seconds" aria-hidden="true" />
      <span className="game-seat-clock-track" aria-hidden="true">
        <span data-motion="" />
      </span>
      <span ref={spoken} className="sr-only" data-testid="turn-seconds" />
    </span>
  );
}
