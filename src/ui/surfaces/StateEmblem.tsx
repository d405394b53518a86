/*
 * Draws an icon on a halo, coloured by tone and hidden from screen readers, so the text beside it
 * has to name the state.
 */
import { joinClasses } from "../foundations/joinClasses";
import { type Tone, toneClasses } from "../foundations/tones";
import { Icon, type IconName } from "../icons/Icon";

interface StateEmblemProps {
  icon: IconName;
  tone?: Tone;
  size?: "sm" | "md" | "lg";
  className?: string;
}

/** A large icon for states that have no picture. */
export function StateEmblem({ icon, tone = "special", size = "md", className }: StateEmblemProps) {
  // The icon has its own scale: a small emblem holds an "lg" icon, while medium and large ones
  // both hold "xl".
  return (
    <span
      className={joinClasses(
        "ds-state-emblem",
        `ds-state-emblem--${size}`,
        toneClasses[tone],
        className,
      )}
      data-icon={icon}
      aria-hidden="true"
    >
      <span className="ds-state-emblem__halo" />
      <Icon name={icon} size={size === "sm" ? "lg" : "xl"} />
    </span>
  );
}
