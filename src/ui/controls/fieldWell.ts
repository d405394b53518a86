import "./fields.css";
import { type ChangeEvent, type KeyboardEvent, type ReactNode, useId } from "react";
import { joinClasses } from "@/ui/foundations/joinClasses";
import type { Tone } from "@/ui/foundations/tones";

/** What every text field takes. */
export interface FieldProps {
  name?: string;
  value: string;
  onChange: (text: string) => void;
  placeholder?: string;
  maxLength?: number;
  dir?: "auto" | "ltr" | "rtl";
  autoCapitalize?: string;
  spellCheck?: boolean;
  disabled?: boolean;
  onKeyDown?: (event: KeyboardEvent<HTMLElement>) => void;
  ariaLabel?: string;
  label?: ReactNode;
  hint?: ReactNode;
  /** Takes the place of the hint and marks the field as wrong. */
  error?: ReactNode;
  describedBy?: string;
  tone?: Tone;
  className?: string;
  fieldClassName?: string;
}

/** The id of a field and the attributes of its native control. */
export function useFieldWell(field: FieldProps, ...classes: (string | false | undefined)[]) {
  const id = useId();
  return {
    id,
    name: field.name,
    value: field.value,
    placeholder: field.placeholder,
    maxLength: field.maxLength,
    // An empty field, its placeholder and its cursor keep the page's direction.
    dir: field.dir === "auto" && field.value === "" ? undefined : field.dir,
    autoCapitalize: field.autoCapitalize,
    spellCheck: field.spellCheck,
    disabled: field.disabled,
    onKeyDown: field.onKeyDown,
    "aria-label": field.ariaLabel,
    "aria-invalid": field.error ? (true as const) : undefined,
    "aria-describedby": field.error ? `${id}-error` : field.hint ? `${id}-hint` : field.describedBy,
    className: joinClasses("ds-field", classes, field.fieldClassName),
    onChange: (event: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) =>
      field.onChange(event.target.value),
  };
}
