/*
 * Renders a navigation landmark with one button for each destination and reports presses to the
 * parent, which owns the current value. Each button passes its destination's value to `onIntent`
 * on hover, press or focus, and to `onNavigate` on click. Marking the current item depends on
 * `value` alone, so nothing changes on screen until the parent passes a new one. A badge is
 * rendered twice: as a short number hidden from screen readers, and as hidden text that they read
 * instead.
 */
import "./navBar.css";
import type { ReactNode } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { haptics } from "@/ui/foundations/haptics";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneClasses } from "@/ui/foundations/tones";
import { useCountText } from "@/ui/foundations/useCountText";

export interface NavDestination<Value extends string = string> {
  value: Value;
  label: string;
  icon: ReactNode;
  /** Count on the corner; hidden if 0. */
  badge?: number;
  /**
   * Limit passed to the count formatter; 9 if left out.
   */
  badgeMax?: number;
  /** The count as text for screen readers. */
  badgeLabel?: string;
  /** For items that open a dialog: whether it is open. */
  expanded?: boolean;
}

interface NavBarProps<Value extends string> {
  /**
   * Null if no destination is the current page; then no button gets aria-current.
   */
  value: Value | null;
  destinations: readonly NavDestination<Value>[];
  onNavigate: (value: Value) => void;
  /** Called when a press is likely, to preload the destination. */
  onIntent?: (value: Value) => void;
  label: string;
  tone?: Tone;
  className?: string;
}

/** The tab bar at the bottom of the screen. */
export function NavBar<Value extends string>({
  value,
  destinations,
  onNavigate,
  onIntent,
  label,
  tone = "special",
  className,
}: NavBarProps<Value>) {
  const { format } = useNumberFormat();
  const countText = useCountText();
  return (
    <nav aria-label={label} className={joinClasses("ds-navbar", toneClasses[tone], className)}>
      {destinations.map((destination) => {
        const current = destination.value === value;
        // One press can run this several times, since pointer enter, pointer down and focus all
        // lead here. `onIntent` must therefore tolerate repeated calls for the same value.
        const intend = () => onIntent?.(destination.value);
        return (
          <button
            key={destination.value}
            type="button"
            className="ds-nav-button"
            aria-current={current ? "page" : undefined}
            aria-expanded={destination.expanded}
            aria-haspopup={destination.expanded === undefined ? undefined : "dialog"}
            data-active={current || destination.expanded || undefined}
            onPointerEnter={intend}
            onPointerDown={intend}
            onFocus={intend}
            onClick={() => {
              haptics.tap();
              onNavigate(destination.value);
            }}
          >
            <span className="ds-nav-button__emblem">
              <span className="ds-nav-button__icon">{destination.icon}</span>
              {Boolean(destination.badge) && (
                <span className="ds-nav-button__badge" dir="ltr" aria-hidden="true">
                  {countText(destination.badge!, destination.badgeMax ?? 9)}
                </span>
              )}
            </span>
            <span className="ds-nav-button__label">{destination.label}</span>
            {Boolean(destination.badge) && (
              <span className="sr-only">
                {destination.badgeLabel ?? format(destination.badge!)}
              </span>
            )}
          </button>
        );
      })}
    </nav>
  );
}
