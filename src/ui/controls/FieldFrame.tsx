import type { ReactNode } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { toneClasses } from "@/ui/foundations/tones";
import type { FieldProps } from "./fieldWell";

interface FieldFrameProps {
  /** Id of the native control. */
  id: string;
  field: FieldProps;
  aside?: ReactNode;
  children: ReactNode;
}

/** The label above a field, and what is said about it below. */
export function FieldFrame({ id, field, aside, children }: FieldFrameProps) {
  const { label, hint, error, tone = "primary", className } = field;
  return (
    <div className={joinClasses("ds-field-frame", toneClasses[tone], className)}>
      {label && (
        <label htmlFor={id} className="ds-field-frame__label">
          {label}
        </label>
      )}
      {children}
      {(error || hint || aside) && (
        <div className="ds-field-frame__below">
          {error ? (
            <p id={`${id}-error`} role="alert" className="text-ds-danger">
              {error}
            </p>
          ) : (
            hint && <p id={`${id}-hint`}>{hint}</p>
          )}
          {aside && <span className="ds-field-frame__aside">{aside}</span>}
        </div>
      )}
    </div>
  );
}

/** How much of a field's room is used. */
export function FieldCounter({ value, maxLength }: { value: string; maxLength: number }) {
  const format = useNumberFormat();
  return <span dir="ltr">{`${format.format(value.length)}/${format.format(maxLength)}`}</span>;
}
