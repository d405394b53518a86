/*
 * Shows a group of radio buttons as chips. It holds no selection of its own: the checked chip
 * follows from `value`, and a choice only calls `onChange`, so the parent must pass the new value
 * back.
 */
import { type ReactNode, useId } from "react";
import { chipVariants } from "@/ui/controls/chipVariants";
import { RadioButton } from "@/ui/controls/RadioButton";
import { moveAmongRadios, rovingTabIndex } from "@/ui/controls/radioKeys";
import { useLanguageAttributes } from "@/ui/overlays/useLanguageAttributes";

interface ChipChoiceProps<Value extends string> {
  label: string;
  value: Value;
  /**
   * The values serve as React keys, so they must differ from each other.
   */
  options: readonly { value: Value; label: ReactNode }[];
  onChange: (value: Value) => void;
}

/** A question with a few short answers that flow over as many lines as they need. */
export function ChipChoice<Value extends string>({
  label,
  value,
  options,
  onChange,
}: ChipChoiceProps<Value>) {
  // The arrow keys need the direction of the text, because the next chip is on the left in
  // Persian.
  const { dir } = useLanguageAttributes();
  // Unique for each instance, so several questions on one page keep their own labels.
  const labelId = useId();
  return (
    <section className="flex flex-col gap-1.5">
      <h3 id={labelId} className="text-ds-sm font-extrabold text-ds-muted">
        {label}
      </h3>
      <div
        role="radiogroup"
        aria-labelledby={labelId}
        className="ds-tone-primary flex flex-wrap gap-1.5"
        onKeyDown={(event) => moveAmongRadios(event, dir)}
      >
        {options.map((option) => (
          <RadioButton
            key={option.value}
            checked={option.value === value}
            onChoose={() => onChange(option.value)}
            tabIndex={rovingTabIndex(options, value, option)}
            className={chipVariants({ className: "px-3" })}
          >
            {option.label}
          </RadioButton>
        ))}
      </div>
    </section>
  );
}
