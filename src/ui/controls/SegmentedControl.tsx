/*
 * Shows short text options as a row of chips of which one is selected. It only adapts props and
 * styles: RadioGroup does the key handling, the focus and the reporting of choices.
 */
import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneClasses } from "@/ui/foundations/tones";
import { chipVariants } from "./chipVariants";
import { RadioGroup } from "./RadioGroup";

interface SegmentedControlProps<Value extends string> {
  value: Value;
  options: readonly { value: Value; label: string }[];
  onChange: (value: Value) => void;
  label: string;
  tone?: Tone;
  size?: "sm" | "md";
  disabled?: boolean;
  /** A choice is being saved: presses are ignored, but the focus stays. */
  busy?: boolean;
  className?: string;
  "aria-describedby"?: string;
}

/** Options that don't fit wrap to the next line. */
export function SegmentedControl<Value extends string>({
  options,
  tone = "primary",
  size = "md",
  className,
  ...group
}: SegmentedControlProps<Value>) {
  // `group` carries the value, handler, label and states on unchanged. Busy looks as dimmed as
  // disabled, but only `disabled` reaches the native buttons, so a busy option can keep the focus.
  return (
    <RadioGroup
      {...group}
      options={options.map(({ value, label }) => ({ value, content: label }))}
      className={joinClasses(
        "ds-card ds-chip-row",
        toneClasses[tone],
        (group.busy || group.disabled) && "opacity-55",
        className,
      )}
      optionClassName={chipVariants({ size, className: "min-w-max flex-1" })}
    />
  );
}
