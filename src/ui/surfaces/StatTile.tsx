/*
 * Stacks an icon, a value and its label in a small tile. The tone's classes sit on the tile
 * itself, around all three parts.
 */
import type { ReactNode } from "react";
import { joinClasses } from "../foundations/joinClasses";
import { type Tone, toneClasses } from "../foundations/tones";
import { Icon, type IconName } from "../icons/Icon";

interface StatTileProps {
  icon: IconName;
  /**
   * Rendered as given, so the caller has to format numbers first. A 0 is shown, too.
   */
  value: ReactNode;
  label: ReactNode;
  tone?: Tone;
  className?: string;
}

/** A number with a label, for example "games won". */
export function StatTile({ icon, value, label, tone = "special", className }: StatTileProps) {
  return (
    <div className={joinClasses("ds-stat-tile", toneClasses[tone], className)}>
      <Icon name={icon} size="sm" className="text-ds-face" />
      <span className="text-ds-xl font-extrabold">{value}</span>
      <span className="text-ds-xs text-ds-muted">{label}</span>
    </div>
  );
}
