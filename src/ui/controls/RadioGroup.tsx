import type { ReactNode, Ref } from "react";
import { useLanguageAttributes } from "@/ui/overlays/useLanguageAttributes";
import { RadioButton } from "./RadioButton";
import { moveAmongRadios, rovingTabIndex } from "./radioKeys";

export interface RadioOption<Value extends string = string> {
  value: Value;
  /** What is drawn, of any shape. */
  content: ReactNode;
  /** The accessible name, where no text in the content says it. */
  name?: string;
  "aria-describedby"?: string;
}

interface RadioGroupProps<Value extends string> {
  value: Value | null;
  options: readonly RadioOption<Value>[];
  onChange: (value: Value) => void;
  /** What is chosen here, or the id of the text that says it. */
  label?: string;
  labelledBy?: string;
  "aria-describedby"?: string;
  disabled?: boolean;
  /** A choice is being saved: presses wait, but the focus stays where it is. */
  busy?: boolean;
  /** A choice ends the choosing: arrow keys move the focus alone. */
  looks?: boolean;
  className?: string;
  optionClassName?: string;
  ref?: Ref<HTMLDivElement>;
  /** Receives the selected option. */
  checkedRef?: Ref<HTMLButtonElement>;
}

/** One choice among things of any look: texts, pictures, colours. Arrow keys move the choice. */
export function RadioGroup<Value extends string>({
  value,
  options,
  onChange,
  label,
  labelledBy,
  "aria-describedby": describedBy,
  disabled = false,
  busy = false,
  looks = false,
  className,
  optionClassName,
  ref,
  checkedRef,
}: RadioGroupProps<Value>) {
  const { dir } = useLanguageAttributes();
  return (
    <div
      ref={ref}
      role="radiogroup"
      aria-label={label}
      aria-labelledby={labelledBy}
      aria-describedby={describedBy}
      aria-disabled={busy || disabled || undefined}
      className={className}
      onKeyDown={(event) => moveAmongRadios(event, dir, { busy, looks })}
    >
      {options.map((option) => {
        const checked = option.value === value;
        return (
          <RadioButton
            key={option.value}
            ref={checked ? checkedRef : undefined}
            checked={checked}
            onChoose={() => onChange(option.value)}
            busy={busy}
            aria-label={option.name}
            aria-describedby={option["aria-describedby"]}
            tabIndex={rovingTabIndex(options, value, option)}
            disabled={disabled}
            data-motion=""
            className={optionClassName}
          >
            {option.content}
          </RadioButton>
        );
      })}
    </div>
  );
}
