/*
 * Draws a square loading indicator that is announced as a status if it has a label, and is hidden
 * from screen readers if the label is missing or empty.
 */
import { joinClasses } from "../foundations/joinClasses";

interface SpinnerProps {
  /** In pixels. */
  size?: number;
  /** Text for screen readers. */
  label?: string;
  className?: string;
}

export function Spinner({ size = 16, label, className }: SpinnerProps) {
  return (
    <span
      className={joinClasses("qeb-spinner", className)}
      style={{ width: size, height: size }}
      {...(label ? { role: "status", "aria-label": label } : { "aria-hidden": true })}
    />
  );
}
