import type { ReactNode } from "react";

/** Screens keep their state behind a gate that is closed, out of sight and out of reach. */
export function Gated({ closed, children }: { closed: boolean; children: ReactNode }) {
  return (
    <div
      className={closed ? "invisible contents" : "contents"}
      inert={closed}
      aria-hidden={closed || undefined}
    >
      {children}
    </div>
  );
}
