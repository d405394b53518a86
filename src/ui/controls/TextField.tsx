import type { HTMLInputTypeAttribute, InputHTMLAttributes, ReactNode, Ref } from "react";
import { FieldFrame } from "./FieldFrame";
import { type FieldProps, useFieldWell } from "./fieldWell";

export interface TextFieldProps extends FieldProps {
  type?: HTMLInputTypeAttribute;
  inputMode?: InputHTMLAttributes<HTMLInputElement>["inputMode"];
  min?: number | string;
  max?: number | string;
  /** Uses a monospaced font for the value, not for the placeholder. */
  mono?: boolean;
  /** Shows how much of `maxLength` is used. */
  counter?: boolean;
  autoComplete?: string;
  inputRef?: Ref<HTMLInputElement>;
  /** Shown next to the field; false if there is nothing to do. */
  action?: ReactNode;
}

export function TextField({
  type = "text",
  inputMode,
  min,
  max,
  mono = false,
  counter = false,
  autoComplete,
  inputRef,
  action,
  ...field
}: TextFieldProps) {
  const well = useFieldWell(field, mono && "font-mono placeholder:font-sans");
  const input = (
    <input
      ref={inputRef}
      type={type}
      inputMode={inputMode}
      min={min}
      max={max}
      autoComplete={autoComplete}
      {...well}
    />
  );
  return (
    <FieldFrame id={well.id} field={field} counter={counter}>
      {action === undefined ? (
        input
      ) : (
        <div className="ds-field-row">
          {input}
          {action}
        </div>
      )}
    </FieldFrame>
  );
}
