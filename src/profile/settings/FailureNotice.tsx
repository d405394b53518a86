import { useState } from "react";
import type { IconName } from "@/ui/icons/iconRegistry";
import { Toast } from "@/ui/toasts/Toast";

interface FailureNoticeProps {
  icon: IconName;
  messageKey: string;
  onRetry: () => void;
  /** What was read before still stands below: the notice may be put away. */
  dismissible: boolean;
}

/** Says that a list or a change of it failed, until it is tried again. */
export function FailureNotice({ dismissible, ...notice }: FailureNoticeProps) {
  const [dismissed, setDismissed] = useState(false);
  if (dismissed) return null;
  return <Toast {...notice} onDismiss={dismissible ? () => setDismissed(true) : undefined} />;
}
