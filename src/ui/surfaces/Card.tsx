/*
 * Renders a `div` as a card with selectable padding.
 */
import type { ComponentProps } from "react";
import { createVariants } from "../foundations/createVariants";

const cardClasses = createVariants({
  base: "ds-card",
  axes: { pad: { none: "", sm: "p-2", md: "p-ds-row", lg: "p-ds-panel" } },
  defaults: { pad: "md" },
});

export interface CardProps extends ComponentProps<"div"> {
  pad?: "none" | "sm" | "md" | "lg";
}

export function Card({ pad, className, ...rest }: CardProps) {
  // `className` comes after the spread, so the combined classes are the ones that apply.
  return <div {...rest} className={cardClasses({ pad, className })} />;
}
