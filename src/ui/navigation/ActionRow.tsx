/*
 * Renders a pressable row with an icon, a label and an optional description. `tone` colours the
 * icon and the label, while the description stays muted.
 */
import "./rows.css";
import type { ReactNode } from "react";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneTextClasses } from "@/ui/foundations/tones";

interface ActionRowProps {
  icon: ReactNode;
  label: ReactNode;
  description?: ReactNode;
  tone?: Tone;
  disabled?: boolean;
  onClick?: () => void;
}

/** A full-width button. */
export function ActionRow({
  icon,
  label,
  description,
  tone = "neutral",
  disabled = false,
  onClick,
}: ActionRowProps) {
  // `min-w-0` lets the text column become narrower than its content. Without it, a long label
  // would widen the row instead of being cut off by `truncate`.
  return (
    <Pressable disabled={disabled} onClick={onClick} className="ds-card ds-action-row">
      <span className={joinClasses("ds-row-icon ds-row-icon--raised", toneTextClasses[tone])}>
        {icon}
      </span>
      <span className="min-w-0 flex-1">
        <span className={joinClasses("block truncate font-extrabold", toneTextClasses[tone])}>
          {label}
        </span>
        {description && <span className="block text-ds-xs text-ds-muted">{description}</span>}
      </span>
    </Pressable>
  );
}
