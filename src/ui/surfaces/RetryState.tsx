import type { ReactNode } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "../buttons/Button";
import { EmptyState } from "./EmptyState";

interface RetryStateProps {
  message: ReactNode;
  retryLabel?: string;
  onRetry: () => void;
  disabled?: boolean;
  className?: string;
}

/** Says what did not arrive and lets the player ask again. */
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
        <Button variant="neutral" disabled={disabled} onClick={() => onRetry()}>
          {retryLabel ?? t("common.retry")}
        </Button>
      }
    />
  );
}
