import type { ReactNode } from "react";

/** Inside a button that has a name of its own: what is drawn is not read out as well. */
export function DrawnOnly({ children }: { children: ReactNode }) {
  return (
    <span className="contents" aria-hidden="true">
      {children}
    </span>
  );
}
