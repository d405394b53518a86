/*
 * Renders a header whose `h1` holds just the title, with the optional children after it, outside
 * the heading.
 */
import "./alliances.css";
import type { ReactNode } from "react";

interface CitadelTitleProps {
  title: ReactNode;
  children?: ReactNode;
}

/** Heading of the alliances tab. */
export function CitadelTitle({ title, children }: CitadelTitleProps) {
  return (
    <header className="ds-citadel-title">
      <h1>{title}</h1>
      {children}
    </header>
  );
}
