/*
 * Renders a pressable row with an icon, a label, an optional description and a marker at the end.
 * The row has two layouts, and `cta` chooses between them. Without it, the meta text follows the
 * label and a small arrow or lock ends the row. With it, the meta text moves above the label, the
 * icon grows and a call to action with a play or lock icon takes the end. `locked` changes the
 * look alone, while `disabled` is handed to the pressable element.
 */
import "./rows.css";
import { type ReactNode, useId } from "react";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { useCountText } from "@/ui/foundations/useCountText";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";

interface NavRowProps {
  icon?: ReactNode;
  /**
   * "lg" gives size-20 in both layouts. "md" gives size-14 with a call to action and size-11
   * without.
   */
  iconSize?: "md" | "lg";
  iconSurface?: "sunken" | "none";
  label: ReactNode;
  /** Accessible name, if the label isn't sufficient. */
  name?: string;
  description?: ReactNode;
  meta?: ReactNode;
  /** Count next to the label; hidden if 0. */
  badge?: number;
  onClick?: () => void;
  /** Called when a press is likely, to preload the destination. */
  onIntent?: () => void;
  /** Looks locked, but can still be pressed. */
  locked?: boolean;
  disabled?: boolean;
  /** Text of a call to action; makes the row larger. */
  cta?: ReactNode;
  /**
   * Has no effect while the row is locked or has no `cta`.
   */
  compactCta?: boolean;
  className?: string;
}

/**
 * Limit passed to the count formatter for the badge.
 */
const MAX_COUNTED = 99;

export function NavRow({
  icon,
  iconSize = "md",
  iconSurface = "sunken",
  label,
  name,
  description,
  meta,
  badge = 0,
  onClick,
  onIntent,
  locked = false,
  disabled = false,
  cta,
  compactCta = false,
  className,
}: NavRowProps) {
  const countText = useCountText();
  const id = useId();
  // The keys double as id suffixes: the elements below carry `${id}-meta`, `${id}-description` and
  // `${id}-cta`. Renaming a key here without its element breaks the reference.
  const parts = { meta, description, cta };
  // Lists the ids of the parts that have content. With an id of "r1", a meta text and a call to
  // action but no description, the result is "r1-meta r1-cta". It is used only together with
  // `name`, because an explicit name replaces the row's text and these parts would otherwise go
  // unread.
  const describedBy = Object.entries(parts)
    .filter(([, content]) => content)
    .map(([part]) => `${id}-${part}`)
    .join(" ");

  // Built once and placed in one of two spots below, depending on `cta`, so its id occurs once in
  // the row.
  const metaLine = meta && (
    <span id={`${id}-meta`} className="ds-nav-row__meta">
      {meta}
    </span>
  );

  return (
    <Pressable
      onClick={onClick}
      onIntent={onIntent}
      disabled={disabled}
      label={name}
      aria-describedby={name && describedBy ? describedBy : undefined}
      scale={cta ? "none" : "control"}
      className={joinClasses("ds-nav-row", cta && "ds-nav-row--cta", className)}
    >
      {icon && (
        <span
          className={joinClasses(
            "ds-nav-row__icon",
            iconSize === "lg" ? "size-20" : cta ? "size-14" : "size-11",
            iconSurface === "sunken" && "ds-nav-row__icon--sunken",
          )}
        >
          {icon}
        </span>
      )}
      <span className="ds-nav-row__copy">
        {cta && metaLine}
        <span className="ds-nav-row__heading">
          <span className={joinClasses("wrap-anywhere line-clamp-2", cta && "ds-nav-row__label")}>
            {label}
          </span>
          {badge > 0 && (
            <Badge tone="danger" size="sm" dir="ltr">
              {countText(badge, MAX_COUNTED)}
            </Badge>
          )}
          {!cta && metaLine}
        </span>
        {description && (
          <span
            id={`${id}-description`}
            className={joinClasses("block text-ds-muted", cta ? "text-ds-sm" : "text-ds-xs")}
          >
            {description}
          </span>
        )}
      </span>
      {cta ? (
        <span
          id={`${id}-cta`}
          className={joinClasses("ds-nav-row__cta", locked && "ds-nav-row__cta--locked")}
          data-cta={locked ? "locked" : "go"}
          data-compact={(!locked && compactCta) || undefined}
        >
          <Icon name={locked ? "lock" : "play"} size="sm" />
          <span className="ds-nav-row__cta-text">{cta}</span>
        </span>
      ) : (
        <span className="ds-nav-row__end">
          <Icon name={locked ? "lock" : "next"} size="sm" />
        </span>
      )}
    </Pressable>
  );
}
