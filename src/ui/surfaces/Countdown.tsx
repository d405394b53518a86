import { useCountdownFormat } from "@/i18n/useFormats";
import { useClockTicks } from "../foundations/useClockTicks";

interface CountdownProps {
  /** End time, in epoch milliseconds. */
  until: number;
  className?: string;
}

/** Remaining time in minutes and seconds. */
export function Countdown({ until, className }: CountdownProps) {
  const format = useCountdownFormat();
  const remaining = useClockTicks(until);
  return (
    <bdi dir="ltr" role="timer" className={className}>
      {format(Math.ceil(remaining / 1000))}
    </bdi>
  );
}
