import type { ReactNode } from "react";

interface GatedProps {
  closed: boolean;
  testId?: string;
  children: ReactNode;
}

/** Hides its children while closed, but keeps their state. */
export function Gated({ closed, testId, children }: GatedProps) {
  return (
    <div
      data-testid={testId}
      className={closed ? "invisible contents" : "contents"}
      inert={closed}
      aria-hidden={closed || undefined}
    >
      {children}
    </div>
  );
}
