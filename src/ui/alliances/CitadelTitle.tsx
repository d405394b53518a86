import "./alliances.css";
import type { ReactNode } from "react";

interface CitadelTitleProps {
  title: ReactNode;
  children?: ReactNode;
}

/** The head of the page from which players look at alliances. */
export function CitadelTitle({ title, children }: CitadelTitleProps) {
  return (
    <header className="ds-citadel-title">
      <h1>{title}</h1>
      {children}
    </header>
  );
}
