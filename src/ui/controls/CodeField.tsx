import "./fields.css";
import type { Ref } from "react";
import { FieldFrame } from "./FieldFrame";
import { type FieldProps, useFieldWell } from "./fieldWell";

export interface CodeFieldProps extends FieldProps {
  /** Number of characters. */
  length: number;
  inputRef?: Ref<HTMLInputElement>;
}

/**
 * Input for one-time codes. A single native input, so that phones can fill it in, behind one box
 * per character.
 */
export function CodeField({ length, inputRef, ...field }: CodeFieldProps) {
  const well = useFieldWell(field, "ds-code-field__input");
  return (
    <FieldFrame id={well.id} field={field}>
      <div className="ds-code-field" dir="ltr">
        <input
          ref={inputRef}
          type="text"
          inputMode="numeric"
          autoComplete="one-time-code"
          {...well}
          dir="ltr"
        />
        <div
          className="ds-code-field__slots"
          style={{ gridTemplateColumns: `repeat(${length}, minmax(0, 1fr))` }}
          aria-hidden="true"
        >
          {codeSlots(field.value, length).map((slot) => (
            <span
              key={slot.index}
              className="ds-code-field__slot"
              data-filled={slot.filled || undefined}
              data-active={slot.active || undefined}
            >
              {slot.character}
            </span>
          ))}
        </div>
      </div>
    </FieldFrame>
  );
}

/**
 * Returns the content of each box. The active one is the next to fill, or the last of a complete
 * code.
 */
export function codeSlots(value: string, length: number) {
  const characters = [...value].slice(0, length);
  const active = Math.min(characters.length, length - 1);
  return Array.from({ length }, (_, index) => ({
    index,
    character: characters[index] ?? "",
    filled: index < characters.length,
    active: index === active,
  }));
}
