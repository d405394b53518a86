/*
 * Renders a section heading at level h2, h3 or h4, with an optional muted icon before the text;
 * `id` lets other elements refer to the heading, for example with aria-labelledby.
 */
import type { ReactNode } from "react";
import { joinClasses } from "@/ui/foundations/joinClasses";

interface GroupHeadingProps {
  as?: "h2" | "h3" | "h4";
  id?: string;
  icon?: ReactNode;
  children: ReactNode;
  className?: string;
}

export function GroupHeading({
  as: Heading = "h2",
  id,
  icon,
  children,
  className,
}: GroupHeadingProps) {
  return (
    <Heading
      id={id}
      className={joinClasses("flex items-center gap-2 text-ds-sm font-extrabold", className)}
    >
      {icon && <span className="text-ds-muted">{icon}</span>}
      {children}
    </Heading>
  );
}
