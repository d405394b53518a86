/*
 * Draws one list item per reward, as a full step with its gems or as a compact one with only a
 * number or check mark. `taken` and `open` yield one state per step, which goes to the
 * `data-state` attribute, the hidden label and the drawn face alike. The faces are hidden from
 * screen readers, because each item carries a text for them instead.
 */
import "./stepTrail.css";
import { useNumberFormat } from "@/i18n/useFormats";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import { CurrencyIcon } from "./CurrencyIcon";

export type StepState = "taken" | "open" | "waiting";

interface DailyStepTrailProps {
  /** Gems for each step. */
  rewards: readonly number[];
  /** Number of completed steps. */
  taken: number;
  /** The step that can be done today, counted from 1. */
  open: number | null;
  label: string;
  /** Text for screen readers. */
  stepLabel: (step: number, gem: number, state: StepState) => string;
  /** One line of numbers, without the rewards. */
  compact?: boolean;
  className?: string;
}

/** Progress through the daily steps of a week. */
export function DailyStepTrail({
  rewards,
  taken,
  open,
  label,
  stepLabel,
  compact = false,
  className,
}: DailyStepTrailProps) {
  // `taken` wins over `open`. With `taken` 2 and `open` 3, steps 1 and 2 are taken, 3 is open and
  // later ones wait; with `open` null, everything after 2 waits.
  const stateOf = (step: number): StepState => {
    if (step <= taken) return "taken";
    return step === open ? "open" : "waiting";
  };
  return (
    <ol
      aria-label={label}
      className={joinClasses("ds-steps", compact && "ds-step-trail", className)}
    >
      {rewards.map((gem, index) => {
        // Positions count from 0, but `taken` and `open` count from 1.
        const step = index + 1;
        const state = stateOf(step);
        return (
          <li key={step} data-state={state} className="ds-steps__step">
            <span className="sr-only">{stepLabel(step, gem, state)}</span>
            {compact ? (
              <CompactStep step={step} state={state} />
            ) : (
              <FullStep step={step} state={state} gem={gem} />
            )}
          </li>
        );
      })}
    </ol>
  );
}

interface StepProps {
  step: number;
  state: StepState;
}

function CompactStep({ step, state }: StepProps) {
  const { format } = useNumberFormat();
  return (
    <span aria-hidden="true" className="ds-steps__face">
      {state === "taken" ? <Icon name="check" size="sm" /> : format(step)}
    </span>
  );
}

/**
 * The number of gems stays in every state; a check mark replaces only the icon.
 */
function FullStep({ step, state, gem }: StepProps & { gem: number }) {
  const { format } = useNumberFormat();
  const waits = state === "waiting";
  return (
    <span aria-hidden="true" className="ds-steps__face">
      <span className="text-ds-2xs text-ds-muted">{format(step)}</span>
      {state === "taken" ? (
        <Icon name="check" size="md" />
      ) : (
        <CurrencyIcon currency="gem" size="md" className={waits ? "opacity-70" : undefined} />
      )}
      <span className={waits ? "text-ds-muted" : undefined}>{format(gem)}</span>
    </span>
  );
}
