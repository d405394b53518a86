/*
 * Renders a settings row with an icon, a label, a description and a control at the end. The
 * content is built once and then wrapped in a button if `onClick` is given, or in a plain div if
 * not. The description is linked to the control by id, so that a screen reader announces it with
 * the control.
 */
import "./rows.css";
import { cloneElement, isValidElement, type ReactNode, useId } from "react";
import { haptics } from "@/ui/foundations/haptics";
import { joinClasses } from "@/ui/foundations/joinClasses";

interface SettingRowProps {
  icon?: ReactNode;
  iconSurface?: "raised" | "none";
  label: ReactNode;
  description?: ReactNode;
  /** A switch, button or value at the end of the row. */
  control?: ReactNode;
  /** Makes the whole row a button. */
  onClick?: () => void;
  /**
   * Dims the row. It also blocks presses if the row is a button; a separate `control` keeps its
   * own state.
   */
  disabled?: boolean;
  danger?: boolean;
  className?: string;
}

export function SettingRow({
  icon,
  iconSurface = "raised",
  label,
  description,
  control,
  onClick,
  disabled = false,
  danger = false,
  className,
}: SettingRowProps) {
  // Shared by the description and the control. The control gets it through `cloneElement`, which
  // replaces any aria-describedby it already has. This works only if the control's component
  // passes the attribute on to its DOM element. Plain text as a control is rendered unchanged.
  const descriptionId = useId();
  const classes = joinClasses("ds-setting-row", disabled && "opacity-50", className);
  const content = (
    <>
      {icon && (
        <span
          className={joinClasses("ds-row-icon", iconSurface === "raised" && "ds-row-icon--raised")}
        >
          {icon}
        </span>
      )}
      <span className="ds-setting-row__copy">
        <span className={joinClasses("block font-bold", danger && "text-ds-danger")}>{label}</span>
        {description && (
          <span id={descriptionId} className="block text-ds-xs text-ds-muted">
            {description}
          </span>
        )}
      </span>
      {control && (
        <span className="ds-setting-row__control">
          {description && isValidElement<{ "aria-describedby"?: string }>(control)
            ? cloneElement(control, { "aria-describedby": descriptionId })
            : control}
        </span>
      )}
    </>
  );

  // A div takes no focus and no presses, which leaves the control as the interactive part.
  if (!onClick) return <div className={classes}>{content}</div>;
  return (
    <button
      type="button"
      disabled={disabled}
      className={classes}
      onClick={() => {
        haptics.tap();
        onClick();
      }}
    >
      {content}
    </button>
  );
}
