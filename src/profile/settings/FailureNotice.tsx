import { useState } from "react";
import type { IconName } from "@/ui/icons/iconRegistry";
import { Toast } from "@/ui/toasts/Toast";

interface FailureNoticeProps {
  icon: IconName;
  messageKey: string;
  onRetry: () => unknown;
  /** Can be closed, because earlier data is still shown below. */
  dismissible: boolean;
}

/** An error message about a list, with a button to retry. */
export function FailureNotice({ dismissible, ...notice }: FailureNoticeProps) {
  const [dismissed, setDismissed] = useState(false);
  if (dismissed) return null;
  return <Toast {...notice} onDismiss={dismissible ? () => setDismissed(true) : undefined} />;
}
