/*
 * Shows the current choice in a button that looks like a field and opens a sheet with all options.
 * SelectField holds only whether the sheet is open; the value belongs to the parent. Choices
 * renders the options as a RadioGroup in which arrow keys only move the focus, so that the sheet
 * stays open until an option is pressed. That press reports the value and closes the sheet.
 */
import "./fields.css";
import { useEffect, useId, useRef, useState } from "react";
import { haptics } from "@/ui/foundations/haptics";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneClasses } from "@/ui/foundations/tones";
import { Icon } from "@/ui/icons/Icon";
import { Sheet } from "@/ui/overlays/Sheet";
import { chipVariants } from "./chipVariants";
import { RadioGroup } from "./RadioGroup";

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

/** Single choice from a list that opens in a sheet. */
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
  // Undefined if `value` matches no option. The button text is then faint, and no row in the sheet
  // is selected.
  const chosen = options.find((option) => option.value === value);
  // Only supplies the text of the button. An option found by the fallback doesn't count as chosen,
  // so it gets neither the check mark nor the initial focus. The placeholder is used if this finds
  // nothing either.
  const shown = chosen ?? options.find((option) => option.value === "");
  // Also the title of the sheet and the label of the radio group. If it comes from `ariaLabel`,
  // the caption is rendered but hidden; `aria-labelledby` can still refer to it. With the name
  // "Size" and the choice "Large", the button is announced as "Size Large".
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
        <Choices
          name={name}
          options={options}
          chosen={chosen}
          tone={tone}
          onChoose={(option) => {
            onChange(option);
            setOpen(false);
          }}
        />
      </Sheet>
    </div>
  );
}

interface ChoicesProps<Value extends string> {
  name?: string;
  options: readonly SelectOption<Value>[];
  /**
   * Must be an element of `options` itself, not a copy, because the check mark is placed by
   * comparing object identity.
   */
  chosen?: SelectOption<Value>;
  tone: Tone;
  onChoose: (value: Value) => void;
}

/** Mounted with each opening of the sheet; scrolls to the selected option. */
function Choices<Value extends string>({
  name,
  options,
  chosen,
  tone,
  onChoose,
}: ChoicesProps<Value>) {
  // RadioGroup attaches this to the selected radio only, so it stays null if nothing is chosen.
  const checked = useRef<HTMLButtonElement>(null);
  // Runs after the sheet has taken the focus.
  useEffect(() => {
    const row = checked.current;
    const panel = row?.closest<HTMLElement>('[role="dialog"]');
    // With no selected row, the focus and the scroll position stay as the sheet has set them.
    if (!row || !panel) return;
    // The browser would otherwise scroll the row into view by its own rules; the next line sets
    // the position instead.
    row.focus({ preventScroll: true });
    // Centres the row. In a panel 600 high, a row 40 high at offset 1000 gives 1000 - 280 = 720,
    // which puts the row's middle, 1020, at the middle of the view. Near the top the result can be
    // negative, and the browser limits it to 0. The offset counts from the nearest positioned
    // ancestor, so this relies on that being the panel.
    panel.scrollTop = row.offsetTop - (panel.clientHeight - row.offsetHeight) / 2;
  }, []);
  return (
    <RadioGroup
      focusOnly
      checkedRef={checked}
      label={name}
      value={chosen?.value ?? null}
      className={joinClasses("flex flex-col gap-2", toneClasses[tone])}
      optionClassName={chipVariants({ className: "ds-chip--row" })}
      options={options.map((option) => ({
        value: option.value,
        content: (
          <>
            <span className="min-w-0">
              {option.label}
              {option.description && (
                <span className="block text-ds-xs font-normal opacity-80">
                  {option.description}
                </span>
              )}
            </span>
            {option === chosen && <Icon name="check" />}
          </>
        ),
      }))}
      onChange={onChoose}
    />
  );
}
