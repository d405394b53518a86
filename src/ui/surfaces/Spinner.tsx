import { joinClasses } from "../foundations/joinClasses";

interface SpinnerProps {
  /** Pixels. */
  size?: number;
  /** Spoken to whoever cannot see the ring turn. */
  label?: string;
  className?: string;
}

/** A turning ring in the colour of the text around it. */
export function Spinner({ size = 16, label, className }: SpinnerProps) {
  return (
    <span
      className={joinClasses("qeb-spinner", className)}
      style={{ width: size, height: size }}
      {...(label ? { role: "status", "aria-label": label } : { "aria-hidden": true })}
    />
  );
}
