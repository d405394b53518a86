/*
 * Draws a large button with an icon, a title, optional details and a call to action. Pointer
 * entry, pointer press and focus call `onIntent`, so preloading can start before the click, which
 * gives a haptic tap and then calls `onClick`. The variants are expressed as data attributes and
 * tone classes.
 */
import "./lobbyAction.css";
import { type ReactElement, type ReactNode, useId } from "react";
import { SpokenAs } from "@/ui/buttons/SpokenAs";
import { haptics } from "@/ui/foundations/haptics";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneClasses } from "@/ui/foundations/tones";
import { Icon, type IconName } from "@/ui/icons/Icon";

interface LobbyActionProps {
  icon: IconName | ReactElement;
  /**
   * A plain string, because it is also joined with `actionLabel` into the spoken name, such as
   * "Play: Duel". `styledTitle` changes just the visible text.
   */
  title: string;
  /** The title with markup, if its words have different weights. */
  styledTitle?: ReactNode;
  description?: ReactNode;
  /** What a press does, in one word. */
  actionLabel: string;
  /** Without it, the card is disabled. */
  onClick?: () => void;
  /** Called when a press is likely, to preload the mode. */
  onIntent?: () => void;
  tone?: Tone;
  meta?: ReactNode;
  featured?: boolean;
  illustrated?: boolean;
  compact?: boolean;
  /**
   * Sets a data attribute and nothing else. A locked card can still be pressed unless it is also
   * disabled.
   */
  locked?: boolean;
  disabled?: boolean;
  className?: string;
}

/** A card that starts one way to play. */
export function LobbyAction({
  icon,
  title,
  styledTitle = title,
  description,
  actionLabel,
  onClick,
  onIntent,
  tone = "primary",
  meta,
  featured = false,
  illustrated = false,
  compact = false,
  locked = false,
  disabled = false,
  className,
}: LobbyActionProps) {
  const id = useId();
  // Names only the details that are rendered, so `aria-describedby` never points to a missing
  // element. With a description but no meta the list holds one id; with neither it is an empty
  // string, which becomes undefined below and drops the attribute.
  const describedBy = [description && `${id}-description`, meta && `${id}-meta`]
    .filter(Boolean)
    .join(" ");
  // One press can call `onIntent` several times, on entry, press and focus, so the callback has to
  // tolerate repeats.
  return (
    <button
      type="button"
      className={joinClasses("ds-lobby-action", toneClasses[tone], className)}
      aria-describedby={describedBy || undefined}
      disabled={disabled || !onClick}
      data-featured={featured || undefined}
      data-illustrated={illustrated || undefined}
      data-compact={compact || undefined}
      data-locked={locked || undefined}
      onPointerEnter={onIntent}
      onPointerDown={onIntent}
      onFocus={onIntent}
      onClick={() => {
        haptics.tap();
        onClick?.();
      }}
    >
      <SpokenAs name={`${actionLabel}: ${title}`}>
        <span className="ds-lobby-action__icon">
          {typeof icon === "string" ? <Icon name={icon} size="lg" /> : icon}
        </span>
        <span className="ds-lobby-action__copy">
          <span className="ds-lobby-action__title">{styledTitle}</span>
          {description && (
            <span id={`${id}-description`} className="ds-lobby-action__description">
              {description}
            </span>
          )}
          {meta && (
            <span id={`${id}-meta`} className="ds-lobby-action__meta">
              {meta}
            </span>
          )}
        </span>
        <span className="ds-lobby-action__cta">
          {actionLabel}
          <Icon name="arrowNext" size="sm" />
        </span>
      </SpokenAs>
    </button>
  );
}
