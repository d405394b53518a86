import type { ReactNode } from "react";

interface SpokenAsProps {
  name?: string;
  children?: ReactNode;
}

/** Gives screen readers other text than the visible one. For use inside buttons. */
export function SpokenAs({ name, children }: SpokenAsProps) {
  if (!name) return children;
  return (
    <>
      <span className="sr-only">{name}</span>
      <span className="contents" aria-hidden="true">
        {children}
      </span>
    </>
  );
}
