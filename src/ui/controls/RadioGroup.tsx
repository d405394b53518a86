import type { ReactNode, Ref } from "react";
import { useLanguageAttributes } from "@/ui/overlays/useLanguageAttributes";
import { RadioButton } from "./RadioButton";
import { moveAmongRadios, rovingTabIndex } from "./radioKeys";

export interface RadioOption<Value extends string = string> {
  value: Value;
  content: ReactNode;
  /** Accessible name, if the content has no text. */
  name?: string;
  "aria-describedby"?: string;
}

interface RadioGroupProps<Value extends string> {
  value: Value | null;
  options: readonly RadioOption<Value>[];
  onChange: (value: Value) => void;
  /** Label of the group. `labelledBy` is the id of a visible one. */
  label?: string;
  labelledBy?: string;
  "aria-describedby"?: string;
  disabled?: boolean;
  /** A choice is being saved: presses are ignored, but the focus stays. */
  busy?: boolean;
  /** Choosing closes the list, so arrow keys only move the focus. */
  focusOnly?: boolean;
  className?: string;
  optionClassName?: string;
  ref?: Ref<HTMLDivElement>;
  /** Ref of the selected option. */
  checkedRef?: Ref<HTMLButtonElement>;
}

/** Single choice among any content: texts, pictures, colours. Arrow keys change the selection. */
export function RadioGroup<Value extends string>({
  value,
  options,
  onChange,
  label,
  labelledBy,
  "aria-describedby": describedBy,
  disabled = false,
  busy = false,
  focusOnly = false,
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
      onKeyDown={(event) => moveAmongRadios(event, dir, { busy, focusOnly })}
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
