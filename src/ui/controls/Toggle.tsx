/*
 * An on/off button that reports the opposite of its current state when pressed. It holds no state
 * itself, so the knob moves only when the parent passes the new `checked`.
 */
import "./toggle.css";
import { haptics } from "@/ui/foundations/haptics";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneClasses } from "@/ui/foundations/tones";

interface ToggleProps {
  checked: boolean;
  onChange: (checked: boolean) => void;
  label: string;
  tone?: Tone;
  disabled?: boolean;
  /**
   * Disables the button natively, so a second press can't arrive during a change. A busy
   * RadioButton, in contrast, stays enabled and ignores the press in its handler.
   */
  busy?: boolean;
  "aria-describedby"?: string;
}

/** A switch that takes effect immediately. */
export function Toggle({
  checked,
  onChange,
  label,
  tone = "success",
  disabled = false,
  busy = false,
  "aria-describedby": describedBy,
}: ToggleProps) {
  return (
    <button
      type="button"
      role="switch"
      aria-checked={checked}
      aria-label={label}
      aria-describedby={describedBy}
      aria-busy={busy || undefined}
      disabled={disabled || busy}
      className={joinClasses("ds-toggle", toneClasses[tone])}
      onClick={() => {
        haptics.tap();
        onChange(!checked);
      }}
    >
      <span className="ds-toggle__track">
        <span className="ds-toggle__knob" data-motion="" />
      </span>
    </button>
  );
}
