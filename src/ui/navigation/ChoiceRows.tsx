/*
 * Lays out options as a column of radio rows with a check mark on the selected one. The caller
 * owns the selection: `value` and `onChange` travel in `group` to `RadioGroup`, and the mark comes
 * from comparing each option with `group.value`.
 */
import "./rows.css";
import type { ReactNode, Ref } from "react";
import { RadioGroup } from "@/ui/controls/RadioGroup";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";

export interface ChoiceOption<Value extends string = string> {
  /**
   * Has to be unique within the list, or two rows would show the mark.
   */
  value: Value;
  title: ReactNode;
  description?: ReactNode;
  badge?: ReactNode;
  leading?: ReactNode;
  "aria-describedby"?: string;
}

interface ChoiceRowsProps<Value extends string> {
  /**
   * Null matches no option, so no row has a mark.
   */
  value: Value | null;
  onChange: (value: Value) => void;
  options: readonly ChoiceOption<Value>[];
  /** Id of the element that labels the group. */
  labelledBy: string;
  disabled?: boolean;
  /** Ref of the selected row. */
  checkedRef?: Ref<HTMLButtonElement>;
}

/** Options below each other, each with a description. */
export function ChoiceRows<Value extends string>({
  options,
  disabled,
  ...group
}: ChoiceRowsProps<Value>) {
  // `disabled` is taken out of `group` because it also dims the rows. It therefore has to be
  // passed on separately, or they would merely look disabled.
  return (
    <RadioGroup
      {...group}
      disabled={disabled}
      className="flex flex-col gap-2"
      optionClassName={joinClasses("ds-choice-row", disabled && "opacity-50")}
      options={options.map((option) => ({
        value: option.value,
        "aria-describedby": option["aria-describedby"],
        content: (
          <>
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
              {option.value === group.value && <Icon name="check" size="sm" />}
            </span>
          </>
        ),
      }))}
    />
  );
}
