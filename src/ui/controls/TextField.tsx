import type { HTMLInputTypeAttribute, InputHTMLAttributes, Ref } from "react";
import { FieldFrame } from "./FieldFrame";
import { type FieldProps, useFieldWell } from "./fieldWell";

export interface TextFieldProps extends FieldProps {
  type?: HTMLInputTypeAttribute;
  inputMode?: InputHTMLAttributes<HTMLInputElement>["inputMode"];
  min?: number | string;
  max?: number | string;
  /** Sets what is typed, but not the placeholder, in a monospaced face. */
  mono?: boolean;
  /** Shows how much of `maxLength` is used. */
  counter?: boolean;
  autoComplete?: string;
  inputRef?: Ref<HTMLInputElement>;
}

/** One line of text. */
export function TextField({
  type = "text",
  inputMode,
  min,
  max,
  mono = false,
  counter = false,
  autoComplete,
  inputRef,
  ...field
}: TextFieldProps) {
  const well = useFieldWell(field, mono && "font-mono placeholder:font-sans");
  return (
    <FieldFrame id={well.id} field={field} counter={counter}>
      <input
        ref={inputRef}
        type={type}
        inputMode={inputMode}
        min={min}
        max={max}
        autoComplete={autoComplete}
        {...well}
      />
    </FieldFrame>
  );
}
