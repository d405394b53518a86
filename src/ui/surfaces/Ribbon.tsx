import type { ElementType, ReactNode } from "react";
import { createVariants } from "../foundations/createVariants";
import { type Tone, toneClasses } from "../foundations/tones";

const ribbonClasses = createVariants({
  base: "items-center gap-2 font-extrabold",
  axes: {
    fit: {
      hug: "ds-ribbon inline-flex text-ds-sm",
      full: "ds-ribbon-header flex w-full text-ds-md",
    },
    tone: toneClasses,
  },
  defaults: { fit: "full", tone: "primary" },
});

interface RibbonProps {
  icon?: ReactNode;
  children: ReactNode;
  /** A value at the end of a full-width ribbon. */
  aside?: ReactNode;
  tone?: Tone;
  fit?: "hug" | "full";
  as?: ElementType;
  className?: string;
}

/** A coloured title, as wide as its text or across the top of a panel. */
export function Ribbon({
  icon,
  children,
  aside,
  tone,
  fit = "full",
  as: Element = "div",
  className,
}: RibbonProps) {
  const full = fit === "full";
  return (
    <Element className={ribbonClasses({ fit, tone, className })}>
      {icon}
      <span className={full ? "min-w-0 flex-1 truncate" : undefined}>{children}</span>
      {full && aside != null && <span className="shrink-0">{aside}</span>}
    </Element>
  );
}
