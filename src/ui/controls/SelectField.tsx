import "./fields.css";
import { useId, useState } from "react";
import { haptics } from "@/ui/foundations/haptics";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneClasses } from "@/ui/foundations/tones";
import { Icon } from "@/ui/icons/Icon";
import { Sheet } from "@/ui/overlays/Sheet";
import { chipVariants } from "./chipVariants";
import { RadioButton } from "./RadioButton";

export interface SelectOption<Value extends string = string> {
  value: Value;
  label: string;
  description?: string;
}

interface SelectFieldProps<Value extends string> {
  value: Value;
  options: readonly SelectOption<Value>[];
  onChange: (value: Value) => void;
  label?: string;
  ariaLabel?: string;
  placeholder?: string;
  tone?: Tone;
  disabled?: boolean;
  className?: string;
}

/** One choice among many, made in a sheet. */
export function SelectField<Value extends string>({
  value,
  options,
  onChange,
  label,
  ariaLabel,
  placeholder,
  tone = "primary",
  disabled = false,
  className,
}: SelectFieldProps<Value>) {
  const [open, setOpen] = useState(false);
  const captionId = useId();
  const shownId = useId();
  const chosen = options.find((option) => option.value === value);
  const shown = chosen ?? options.find((option) => option.value === "");
  const name = label ?? ariaLabel;

  return (
    <div className={joinClasses("ds-field-frame", toneClasses[tone], className)}>
      {name && (
        <span id={captionId} className="ds-field-frame__label" hidden={!label}>
          {name}
        </span>
      )}
      <button
        type="button"
        className="ds-field ds-field--select"
        aria-haspopup="dialog"
        aria-expanded={open}
        aria-labelledby={name ? `${captionId} ${shownId}` : shownId}
        disabled={disabled}
        onClick={() => {
          haptics.tap();
          setOpen(true);
        }}
      >
        <span id={shownId} className={joinClasses("truncate", !chosen && "text-ds-faint")}>
          {shown?.label ?? placeholder}
        </span>
        <Icon name="expand" size="sm" />
      </button>
      <Sheet open={open} title={name} onClose={() => setOpen(false)}>
        <div
          role="radiogroup"
          aria-label={name}
          className={joinClasses("flex flex-col gap-2", toneClasses[tone])}
        >
          {options.map((option) => (
            <RadioButton
              key={option.value}
              checked={option === chosen}
              onChoose={() => {
                onChange(option.value);
                setOpen(false);
              }}
              className={chipVariants({ className: "ds-chip--row" })}
            >
              <span className="min-w-0">
                {option.label}
                {option.description && (
                  <span className="block text-ds-xs font-normal opacity-80">
                    {option.description}
                  </span>
                )}
              </span>
              {option === chosen && <Icon name="check" />}
            </RadioButton>
          ))}
        </div>
      </Sheet>
    </div>
  );
}
