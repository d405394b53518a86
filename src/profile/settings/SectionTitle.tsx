import type { ReactNode } from "react";

/** The heading of a panel, with its picture. */
export function SectionTitle({ picture, children }: { picture: ReactNode; children: ReactNode }) {
  return (
    <span className="flex items-center gap-2">
      {picture}
      {children}
    </span>
  );
}
