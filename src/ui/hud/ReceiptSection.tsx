/*
 * Groups the details of one receipt under a heading, with an optional icon, value and badge beside
 * it. The heading names the section for screen readers and can take the focus from a script, but
 * isn't a stop for the Tab key.
 */
import "./receipts.css";
import type { ReactNode, Ref } from "react";
import type { ReceiptTone } from "./ReceiptCell";

interface ReceiptSectionProps {
  /**
   * Must be unique in the page, because the heading's id is built from it: "rating" gives
   * "rating-title".
   */
  id: string;
  icon?: ReactNode;
  title: ReactNode;
  /**
   * 0 is shown; null and undefined also hide `unit`.
   */
  value?: ReactNode;
  unit?: ReactNode;
  tone?: ReceiptTone;
  badge?: ReactNode;
  children?: ReactNode;
  testId?: string;
  /** Ref of the title, which can be focused. */
  titleRef?: Ref<HTMLHeadingElement>;
}

export function ReceiptSection({
  id,
  icon,
  title,
  value,
  unit,
  tone = "flat",
  badge,
  children,
  testId,
  titleRef,
}: ReceiptSectionProps) {
  const titleId = `${id}-title`;
  return (
    <section id={id} className="ds-receipt-section" aria-labelledby={titleId} data-testid={testId}>
      <div className="ds-receipt-section__head">
        {icon}
        <h4 id={titleId} ref={titleRef} tabIndex={-1} className="ds-receipt-section__title">
          {title}
        </h4>
        {value !== undefined && value !== null && (
          <span className="ds-receipt-section__value" data-tone={tone}>
            <bdi dir="ltr">{value}</bdi>
            {unit && <span className="ds-receipt-cell__unit">{unit}</span>}
          </span>
        )}
        {badge}
      </div>
      <div className="ds-receipt-section__body">{children}</div>
    </section>
  );
}
