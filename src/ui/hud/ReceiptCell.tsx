/*
 * Shows one labelled value as a button, optionally with the step from its old to its new value.
 * While loading, a plain element with skeletons takes the button's place, so it can't be pressed
 * and `ref` has no button yet. Values are set left to right, which keeps signs and the arrow
 * between old and new in order in either language.
 */
import "./receipts.css";
import type { ReactNode, Ref } from "react";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import { Skeleton } from "@/ui/surfaces/Skeleton";

/**
 * Written to `data-tone` for the styles; it isn't derived from the value.
 */
export type ReceiptTone = "up" | "down" | "flat";

interface ReceiptCellProps {
  label: ReactNode;
  value: ReactNode;
  unit?: ReactNode;
  tone?: ReceiptTone;
  state?: ReactNode;
  loading?: boolean;
  /**
   * For a change from 1200 to 1216, both numbers appear with an arrow between them, and `label` is
   * read out before them but isn't visible.
   */
  change?: { label: string; before: ReactNode; after: ReactNode };
  /** Reserves space for a change that is still loading. */
  changePending?: boolean;
  onOpen?: () => void;
  /**
   * Marks the whole placeholder while loading, and afterwards only the label.
   */
  testId?: string;
  ref?: Ref<HTMLButtonElement>;
}

/** A value that a match has changed, such as the rating. */
export function ReceiptCell({
  label,
  value,
  unit,
  tone = "flat",
  state,
  loading = false,
  change,
  changePending = false,
  onOpen,
  testId,
  ref,
}: ReceiptCellProps) {
  // `changePending` gives the placeholder the same class that `change` gives the button later.
  if (loading) {
    return (
      <div
        className={joinClasses("ds-receipt-cell", changePending && "ds-receipt-cell--change")}
        data-loading="true"
        data-testid={testId}
      >
        <span className="ds-receipt-cell__label">{label}</span>
        <Skeleton className="h-6 w-16" />
        <Skeleton className="h-3 w-10" />
      </div>
    );
  }
  return (
    <Pressable
      ref={ref}
      scale="control"
      onClick={onOpen}
      className={joinClasses("ds-receipt-cell", change && "ds-receipt-cell--change")}
    >
      <span className="ds-receipt-cell__label" data-testid={testId}>
        {label}
      </span>
      {change && (
        <span className="ds-receipt-cell__change">
          <span className="sr-only">{change.label}</span>
          <span dir="ltr" className="ds-receipt-cell__steps">
            {change.before}
            <Icon name="arrowNext" size="sm" />
            {change.after}
          </span>
        </span>
      )}
      <span className="ds-receipt-cell__value" data-tone={tone}>
        <bdi dir="ltr">{value}</bdi>
        {unit && <span className="ds-receipt-cell__unit">{unit}</span>}
      </span>
      {state && <span className="ds-receipt-cell__state">{state}</span>}
      {change && <Icon name="next" size="sm" className="ds-receipt-cell__open" />}
    </Pressable>
  );
}
