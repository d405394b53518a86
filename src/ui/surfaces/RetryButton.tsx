import { type ReactNode, useState } from "react";
import { Button, type ButtonProps } from "../buttons/Button";
import { Spinner } from "./Spinner";

interface RetryButtonProps extends Pick<ButtonProps, "variant" | "size" | "disabled"> {
  /** If it returns a promise, the button is busy until that settles. */
  onRetry: () => unknown;
  children: ReactNode;
}

/** Isn't disabled while busy, in order to keep the focus. */
export function RetryButton({ onRetry, children, ...button }: RetryButtonProps) {
  const [busy, setBusy] = useState(false);
  async function retry(): Promise<void> {
    if (busy) return;
    setBusy(true);
    try {
      await onRetry();
    } finally {
      setBusy(false);
    }
  }
  return (
    <Button
      variant="neutral"
      {...button}
      aria-busy={busy || undefined}
      icon={busy && <Spinner />}
      onClick={() => void retry()}
    >
      {children}
    </Button>
  );
}
