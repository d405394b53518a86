import { type ReactNode, useState } from "react";
import { Button, type ButtonProps } from "../buttons/Button";
import { Spinner } from "./Spinner";

interface RetryButtonProps extends Pick<ButtonProps, "size" | "disabled"> {
  /** The button is at work for as long as the answered promise, if it is one. */
  onRetry: () => unknown;
  children: ReactNode;
}

/** Asks again for what did not arrive. It keeps the focus meanwhile, so it is never disabled for it. */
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
      {...button}
      variant="neutral"
      aria-busy={busy || undefined}
      icon={busy && <Spinner />}
      onClick={() => void retry()}
    >
      {children}
    </Button>
  );
}
