/*
 * A text field with several lines: useFieldWell turns the shared props into attributes of the
 * textarea, and FieldFrame adds the label, messages and counter under the same id.
 */
import { FieldFrame } from "./FieldFrame";
import { type FieldProps, useFieldWell } from "./fieldWell";

export interface TextAreaProps extends FieldProps {
  rows?: number;
  /** Shows how much of `maxLength` is used. */
  counter?: boolean;
}

export function TextArea({ rows = 3, counter = false, ...field }: TextAreaProps) {
  const well = useFieldWell(field, "resize-none");
  return (
    <FieldFrame id={well.id} field={field} counter={counter}>
      <textarea rows={rows} {...well} />
    </FieldFrame>
  );
}
