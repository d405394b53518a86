/*
 * Puts an error message and a small retry button on one line, announced as an alert.
 */
import type { ReactNode } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { RetryButton } from "./RetryButton";

interface RetryLineProps {
  message: ReactNode;
  /**
   * May return a promise; RetryButton then stays busy until it settles and ignores further clicks.
   */
  onRetry: () => unknown;
}

/** For a small part of a screen that failed to load. */
export function RetryLine({ message, onRetry }: RetryLineProps) {
  const { t } = useTranslation();
  return (
    <div role="alert" className="flex items-center gap-3 text-ds-sm">
      <span className="flex-1">{message}</span>
      <RetryButton size="sm" onRetry={onRetry}>
        {t("common.retry")}
      </RetryButton>
    </div>
  );
}
