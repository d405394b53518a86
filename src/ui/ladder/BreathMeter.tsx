/*
 * Draws a share from 0 to 1 as a small bar with a percentage beside it. The localized percentage
 * serves both the caption and the label, while the bar gets the same share as a whole number out
 * of 100.
 */
import "./ladder.css";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { ProgressBar } from "@/ui/surfaces/ProgressBar";

interface BreathMeterProps {
  /** 0 to 1. */
  value: number;
  className?: string;
}

/** Shows how much the next result of the day in a game can still count. */
export function BreathMeter({ value, className }: BreathMeterProps) {
  const { t } = useTranslation();
  // The style multiplies by 100 itself, so `value` goes in as a fraction. The tone limits differ:
  // exactly 0.8 is already "success", but exactly 0.5 is still "neutral".
  const share = useNumberFormat({ style: "percent", maximumFractionDigits: 0 }).format(value);
  return (
    <ProgressBar
      size="sm"
      className={className}
      tone={value >= 0.8 ? "success" : value > 0.5 ? "info" : "neutral"}
      value={Math.round(value * 100)}
      max={100}
      label={t("damavand.breath.label", { share })}
      caption={
        <span className="ds-meter-caption">
          <span>{t("damavand.breath.title")}</span>
          <strong>{share}</strong>
        </span>
      }
    />
  );
}
