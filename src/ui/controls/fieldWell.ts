import "./fields.css";
import { type ChangeEvent, type KeyboardEvent, type ReactNode, useId } from "react";
import { joinClasses } from "@/ui/foundations/joinClasses";
import type { Tone } from "@/ui/foundations/tones";

/** Props that all text fields have. */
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
  /** Replaces the hint and marks the field as invalid. */
  error?: ReactNode;
  describedBy?: string;
  tone?: Tone;
  className?: string;
  fieldClassName?: string;
}

/** Returns the field's id and the attributes of its native control. */
export function useFieldWell(field: FieldProps, ...classes: (string | false | undefined)[]) {
  const id = useId();
  return {
    id,
    name: field.name,
    value: field.value,
    placeholder: field.placeholder,
    maxLength: field.maxLength,
    // `auto` would set an empty field to left-to-right, with its placeholder and cursor.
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
