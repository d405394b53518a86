import type { ReactNode } from "react";

interface SpokenAsProps {
  name?: string;
  children?: ReactNode;
}

/** Inside a button: what a screen reader says, where that differs from what is drawn. */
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
