/*
 * Renders a section whose classes come from a table of variants for padding and entrance.
 */
import type { ComponentProps } from "react";
import { createVariants } from "../foundations/createVariants";

/**
 * The keys are strings, so the boolean `rise` has to be turned into "true" or "false" before the
 * lookup.
 */
const panelClasses = createVariants({
  base: "ds-panel",
  axes: {
    pad: { none: "", sm: "p-ds-row", md: "p-ds-panel", lg: "p-ds-gutter" },
    rise: { true: "ds-rise", false: "" },
  },
  defaults: { pad: "md", rise: "false" },
});

export interface PanelProps extends ComponentProps<"section"> {
  pad?: "none" | "sm" | "md" | "lg";
  /** Animates in from below. */
  rise?: boolean;
}

/** A larger card for a part of a screen. */
export function Panel({ pad, rise = false, className, ...rest }: PanelProps) {
  // Without `rise`, data-motion is undefined and React leaves the attribute out.
  return (
    <section
      {...rest}
      data-motion={rise || undefined}
      className={panelClasses({ pad, rise: `${rise}`, className })}
    />
  );
}
