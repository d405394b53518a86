/*
 * Renders a short label with an optional icon, styled by tone and size.
 */
import type { ReactNode } from "react";
import { createVariants } from "../foundations/createVariants";
import { type Tone, toneClasses } from "../foundations/tones";

const badgeClasses = createVariants({
  base: "ds-badge inline-flex items-center gap-1 font-extrabold",
  axes: {
    tone: toneClasses,
    size: { sm: "px-1.5 text-ds-2xs", md: "px-2 text-ds-xs" },
  },
  defaults: { tone: "neutral", size: "md" },
});

interface BadgeProps {
  icon?: ReactNode;
  children: ReactNode;
  tone?: Tone;
  size?: "sm" | "md";
  title?: string;
  dir?: "ltr" | "rtl" | "auto";
  className?: string;
}

export function Badge({ icon, children, tone, size, title, dir, className }: BadgeProps) {
  // `contents` removes the wrapper's own box, so the icon itself becomes a flex item and the gap
  // applies to it. Screen readers get only the children.
  return (
    <span title={title} dir={dir} className={badgeClasses({ tone, size, className })}>
      {icon && (
        <span className="contents" aria-hidden="true">
          {icon}
        </span>
      )}
      {children}
    </span>
  );
}
