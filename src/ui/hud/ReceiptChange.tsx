import "./receipts.css";
import type { ReactNode } from "react";

interface ReceiptChangeProps {
  before: ReactNode;
  after: ReactNode;
  unit?: ReactNode;
}

/** Old and new value; left to right in both languages. */
export function ReceiptChange({ before, after, unit }: ReceiptChangeProps) {
  return (
    <p className="ds-receipt-change">
      <bdi dir="ltr">
        {before} → {after}
      </bdi>
      {unit && <> {unit}</>}
    </p>
  );
}
