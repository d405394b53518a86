/*
 * Puts a picture before a section's title text, both in one centred flex row.
 */
import type { ReactNode } from "react";

export function SectionTitle({ picture, children }: { picture: ReactNode; children: ReactNode }) {
  return (
    <span className="flex items-center gap-2">
      {picture}
      {children}
    </span>
  );
}
