import type { ReactNode, Ref } from "react";
import { RadioButton } from "@/ui/controls/RadioButton";
import { moveAmongRadios, rovingTabIndex } from "@/ui/controls/radioKeys";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import { useLanguageAttributes } from "@/ui/overlays/useLanguageAttributes";

export interface ChoiceOption<Value extends string = string> {
  value: Value;
  title: ReactNode;
  description?: ReactNode;
  badge?: ReactNode;
  leading?: ReactNode;
  "aria-describedby"?: string;
}

interface ChoiceRowsProps<Value extends string> {
  value: Value | null;
  onChange: (value: Value) => void;
  options: readonly ChoiceOption<Value>[];
  /** Id of the element that names the choice. */
  labelledBy: string;
  disabled?: boolean;
  /** Receives the selected row. */
  checkedRef?: Ref<HTMLButtonElement>;
}

/** Choices one below the other, with room to say what each means. */
export function ChoiceRows<Value extends string>({
  value,
  onChange,
  options,
  labelledBy,
  disabled = false,
  checkedRef,
}: ChoiceRowsProps<Value>) {
  const { dir } = useLanguageAttributes();
  return (
    <div
      role="radiogroup"
      aria-labelledby={labelledBy}
      className="flex flex-col gap-2"
      onKeyDown={(event) => moveAmongRadios(event, dir)}
    >
      {options.map((option) => {
        const checked = option.value === value;
        return (
          <RadioButton
            key={option.value}
            ref={checked ? checkedRef : undefined}
            checked={checked}
            onChoose={() => onChange(option.value)}
            aria-describedby={option["aria-describedby"]}
            tabIndex={rovingTabIndex(options, value, option)}
            disabled={disabled}
            data-motion=""
            className={joinClasses("ds-choice-row", disabled && "opacity-50")}
          >
            {option.leading}
            <span className="ds-choice-row__copy">
              <span className="ds-choice-row__heading">
                {option.title}
                {option.badge}
              </span>
              {option.description && (
                <span className="block text-ds-xs text-ds-muted">{option.description}</span>
              )}
            </span>
            <span className="ds-choice-row__mark">
              {checked && <Icon name="check" size="sm" />}
            </span>
          </RadioButton>
        );
      })}
    </div>
  );
}
