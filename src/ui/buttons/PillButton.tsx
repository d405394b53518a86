/*
 * Narrows Button to a small pill for one action, either with its text or, if compact, as a circle
 * with the icon alone.
 */
import type { Tone } from "../foundations/tones";
import { Icon, type IconName } from "../icons/Icon";
import { Button } from "./Button";

interface PillButtonProps {
  label: string;
  icon: IconName;
  tone?: Tone | "ghost";
  busy?: boolean;
  disabled?: boolean;
  /** Shows only the icon. */
  compact?: boolean;
  onClick: () => void;
}

/** A small round button for the end of a row. */
export function PillButton({
  label,
  icon,
  tone = "ghost",
  compact = false,
  ...rest
}: PillButtonProps) {
  // The label stays the accessible name in both forms. The compact one also shows it as a tooltip,
  // because no text is drawn there.
  return (
    <Button
      {...rest}
      size="sm"
      variant={tone}
      aria-label={label}
      title={compact ? label : undefined}
      className={
        compact ? "w-(--ds-control-sm) rounded-full px-0" : "whitespace-nowrap rounded-full"
      }
      icon={<Icon name={icon} size="sm" />}
    >
      {!compact && label}
    </Button>
  );
}
