/*
 * Surrounds a text control with its label above and, below it, the error or hint and an optional
 * counter. The ids ending in `-error` and `-hint` are built from `id` in the same way as in
 * useFieldWell, whose `aria-describedby` points at them, so both need the same id and the same
 * field.
 */
import "./fields.css";
import type { ReactNode } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { toneClasses } from "@/ui/foundations/tones";
import type { FieldProps } from "./fieldWell";

interface FieldFrameProps {
  /** Id of the native control. */
  id: string;
  field: FieldProps;
  /** Shows how much of `maxLength` is used. */
  counter?: boolean;
  children: ReactNode;
}

export function FieldFrame({ id, field, counter, children }: FieldFrameProps) {
  const { label, hint, error, tone = "primary", className, value, maxLength } = field;
  // Without a limit there is nothing to count against. A `maxLength` of 0 still counts, because
  // only undefined is excluded.
  const counted = counter && maxLength !== undefined;
  return (
    <div className={joinClasses("ds-field-frame", toneClasses[tone], className)}>
      {label && (
        <label htmlFor={id} className="ds-field-frame__label">
          {label}
        </label>
      )}
      {children}
      {(error || hint || counted) && (
        <div className="ds-field-frame__below">
          {error ? (
            <p id={`${id}-error`} role="alert" className="text-ds-danger">
              {error}
            </p>
          ) : (
            hint && <p id={`${id}-hint`}>{hint}</p>
          )}
          {counted && <Counter used={value.length} of={maxLength} />}
        </div>
      )}
    </div>
  );
}

/**
 * `used` is a string length in UTF-16 units, the measure that the native `maxLength` applies too.
 * The inner left-to-right span keeps the used amount before the limit on right-to-left pages.
 */
function Counter({ used, of }: { used: number; of: number }) {
  const { format } = useNumberFormat();
  return (
    <span className="ds-field-frame__aside">
      <span dir="ltr">{`${format(used)}/${format(of)}`}</span>
    </span>
  );
}
