/*
 * Shows a titled group of chips of which one is selected. The parent holds the value, and
 * RadioGroup handles the selection; this component adds the heading and the chip styling.
 */
import { type ReactNode, useId } from "react";
import { chipVariants } from "@/ui/controls/chipVariants";
import { RadioGroup } from "@/ui/controls/RadioGroup";

/**
 * The type parameter keeps a caller's union of strings, so onChange receives one of its values,
 * not just a string.
 */
interface ChipChoiceProps<Value extends string> {
  label: string;
  value: Value;
  options: readonly { value: Value; label: ReactNode }[];
  onChange: (value: Value) => void;
}

/** Single choice among short options that wrap. */
export function ChipChoice<Value extends string>({
  label,
  value,
  options,
  onChange,
}: ChipChoiceProps<Value>) {
  // Ties the heading to the group as its label. A generated id stays unique if several choices are
  // on one page.
  const labelId = useId();
  return (
    <section className="flex flex-col gap-1.5">
      <h3 id={labelId} className="text-ds-sm font-extrabold text-ds-muted">
        {label}
      </h3>
      <RadioGroup
        labelledBy={labelId}
        value={value}
        onChange={onChange}
        options={options.map((option) => ({ value: option.value, content: option.label }))}
        className="ds-tone-primary flex flex-wrap gap-1.5"
        optionClassName={chipVariants({ className: "px-3" })}
      />
    </section>
  );
}
