/*
 * Shows progress as a filled bar with an optional caption, and gives the same numbers to screen
 * readers through the progressbar role.
 */
import type { ReactNode } from "react";
import { joinClasses } from "../foundations/joinClasses";
import { type Tone, toneClasses } from "../foundations/tones";

interface ProgressBarProps {
  value: number;
  max: number;
  label: string;
  /** A line above the bar. */
  caption?: ReactNode;
  tone?: Tone;
  size?: "sm" | "md";
  className?: string;
}

export function ProgressBar({
  value,
  max,
  label,
  caption,
  tone = "success",
  size = "md",
  className,
}: ProgressBarProps) {
  // Kept between 0 and 1 so that the fill stays inside the bar: 30 of 40 gives 75%, 50 of 40 gives
  // 100%. A max of 0 or less gives an empty bar instead of a division by zero.
  const share = max > 0 ? Math.min(1, Math.max(0, value / max)) : 0;
  return (
    <div className={className}>
      {caption != null && <div className="mb-1 text-ds-xs text-ds-muted">{caption}</div>}
      <div
        role="progressbar"
        aria-label={label}
        aria-valuenow={value}
        aria-valuemin={0}
        aria-valuemax={max}
        data-size={size}
        className={joinClasses("ds-meter", toneClasses[tone])}
      >
        <div className="ds-meter__fill" data-motion style={{ inlineSize: `${share * 100}%` }} />
      </div>
    </div>
  );
}
