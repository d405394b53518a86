/*
 * Lays out receipt cells in a row as one named group for screen readers.
 */
import "./receipts.css";
import type { ReactNode } from "react";
import { joinClasses } from "@/ui/foundations/joinClasses";

interface ReceiptStripProps {
  /**
   * Read out as the group's name, but not visible.
   */
  label: string;
  children: ReactNode;
  className?: string;
}

export function ReceiptStrip({ label, children, className }: ReceiptStripProps) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: these elements aren't form fields.
    <div role="group" aria-label={label} className={joinClasses("ds-receipt-strip", className)}>
      {children}
    </div>
  );
}
