import { clamp } from "@/core/numbers";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { SeatMetric as Metric } from "@/runtime/contract";

/** Targets up to this number are also shown as a row of lights. */
const MAX_PIPS = 8;

/** A player's score, with the progress towards its target if there is one. */
export function SeatMetric({ value, target = 0, ...labels }: Metric) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const hasTarget = target > 0;
  const label = (hasTarget && labels.targetLabel) || labels.label;
  const pips = hasTarget && target <= MAX_PIPS ? target : 0;
  const lit = clamp(Math.round(value), 0, pips);
  const text = t(hasTarget ? "match.seat.metricOf" : "match.seat.metric", {
    value: format(value),
    target: format(target),
    label,
  });
  return (
    <span className="game-seat-metric" title={text} data-with-pips={pips > 0 || undefined}>
      <span className="sr-only">{text}</span>
      <bdi dir="ltr" className="game-seat-metric__value" aria-hidden="true">
        {format(value)}
        {hasTarget && <small>/{format(target)}</small>}
      </bdi>
      {pips > 0 && (
        <span className="game-seat-metric__pips" aria-hidden="true">
          {Array.from({ length: pips }, (_, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the lights have no ids
            <span key={index} data-lit={index < lit || undefined} />
          ))}
        </span>
      )}
      <span className="game-seat-metric__label" aria-hidden="true">
        {label}
      </span>
    </span>
  );
}
