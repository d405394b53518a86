import type { ReactNode } from "react";

interface GatedProps {
  closed: boolean;
  testId?: string;
  children: ReactNode;
}

/** Screens keep their state behind a gate that is closed, out of sight and out of reach. */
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
