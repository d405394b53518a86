/*
 * Lays out a text that fills the free width and, only if `action` is given, a small button with
 * that label.
 */
import { Button } from "@/ui/buttons/Button";

interface LibraryLineProps {
  /**
   * Without a role, screen readers don't announce the line when it appears.
   */
  role?: "alert" | "status";
  action?: string;
  onAction?: () => void;
  busy?: boolean;
  children: string;
}

/** A notice above the list, with an optional button. */
export function LibraryLine({ role, action, onAction, busy, children }: LibraryLineProps) {
  return (
    <div className="ds-library__line" role={role}>
      <span className="flex-1">{children}</span>
      {action && (
        <Button variant="neutral" size="sm" busy={busy} onClick={onAction}>
          {action}
        </Button>
      )}
    </div>
  );
}
