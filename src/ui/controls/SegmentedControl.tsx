import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneClasses } from "@/ui/foundations/tones";
import { useLanguageAttributes } from "@/ui/overlays/useLanguageAttributes";
import { chipVariants } from "./chipVariants";
import { RadioButton } from "./RadioButton";
import { moveAmongRadios, rovingTabIndex } from "./radioKeys";

interface SegmentedControlProps<Value extends string> {
  value: Value;
  options: readonly { value: Value; label: string }[];
  onChange: (value: Value) => void;
  label: string;
  tone?: Tone;
  size?: "sm" | "md";
  disabled?: boolean;
  /** A choice is being saved: presses wait, but the focus stays where it is. */
  busy?: boolean;
  className?: string;
  "aria-describedby"?: string;
}

/** A few choices side by side, of which one holds. */
export function SegmentedControl<Value extends string>({
  value,
  options,
  onChange,
  label,
  tone = "primary",
  size = "md",
  disabled = false,
  busy = false,
  className,
  "aria-describedby": describedBy,
}: SegmentedControlProps<Value>) {
  const { dir } = useLanguageAttributes();
  return (
    <div
      role="radiogroup"
      aria-label={label}
      aria-describedby={describedBy}
      aria-disabled={busy || disabled || undefined}
      className={joinClasses(
        "ds-card ds-chip-row",
        toneClasses[tone],
        (busy || disabled) && "opacity-55",
        className,
      )}
      onKeyDown={(event) => moveAmongRadios(event, dir, busy)}
    >
      {options.map((option) => (
        <RadioButton
          key={option.value}
          checked={option.value === value}
          onChoose={() => onChange(option.value)}
          busy={busy}
          tabIndex={rovingTabIndex(options, value, option)}
          disabled={disabled}
          data-motion=""
          className={chipVariants({ size, className: "flex-1" })}
        >
          {option.label}
        </RadioButton>
      ))}
    </div>
  );
}
