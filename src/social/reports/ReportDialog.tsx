/*
 * Shows the support sheet for one report and closes it when the session token changes. The owner
 * follows the token while the dialog is closed and stays fixed while it is open, so a difference
 * during that time means that the session is another one.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { useSessionToken } from "@/core/session/useSession";
import { SupportSheet } from "../support/SupportSheet";
import type { ReportTarget } from "./reports";

interface ReportDialogProps extends ReportTarget {
  open: boolean;
  onClose: () => void;
}

export function ReportDialog({ open, onClose, ...target }: ReportDialogProps) {
  const token = useSessionToken();
  const [owner, setOwner] = useState(token);
  // Setting state during rendering makes React render again at once, and the condition is then
  // false, so this doesn't loop.
  if (!open && owner !== token) setOwner(token);
  // Closes when another player signs in.
  const isOthers = open && owner !== token;
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (isOthers) close();
  }, [isOthers]);
  // The sheet is hidden in the same render that notices the change, before the effect has asked
  // the parent to close.
  return <SupportSheet open={open && !isOthers} report={target} onClose={onClose} />;
}
