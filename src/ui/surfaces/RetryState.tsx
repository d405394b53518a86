/*
 * Presents a failed load as an EmptyState with a warning look, the message as its title and a
 * RetryButton as its action.
 */
import type { ReactNode } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { EmptyState } from "./EmptyState";
import { RetryButton } from "./RetryButton";

interface RetryStateProps {
  message: ReactNode;
  /**
   * Replaces the translated "retry" text. An empty string counts as a label, since only null and
   * undefined fall back.
   */
  retryLabel?: string;
  onRetry: () => unknown;
  disabled?: boolean;
  className?: string;
}

/** Shown instead of content that failed to load. */
export function RetryState({ message, retryLabel, onRetry, disabled, className }: RetryStateProps) {
  const { t } = useTranslation();
  return (
    <EmptyState
      icon="warning"
      artwork="tryAgain"
      tone="danger"
      title={message}
      className={className}
      action={
        <RetryButton disabled={disabled} onRetry={onRetry}>
          {retryLabel ?? t("common.retry")}
        </RetryButton>
      }
    />
  );
}
