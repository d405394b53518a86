import { joinClasses } from "../foundations/joinClasses";
import { type IconName, iconDrawing, isDirectional } from "./iconRegistry";

export type { IconName } from "./iconRegistry";

const SIZES = { sm: 16, md: 20, lg: 24, xl: 32 } as const;

export type IconSize = keyof typeof SIZES;

interface IconProps {
  name: IconName;
  size?: IconSize;
  /** Needed only if no text next to the icon says the same. */
  label?: string;
  className?: string;
}

/** A line icon in the text's colour. */
export function Icon({ name, size = "md", label, className }: IconProps) {
  return (
    <svg
      viewBox="0 0 24 24"
      width={SIZES[size]}
      height={SIZES[size]}
      focusable="false"
      className={joinClasses("ds-icon shrink-0", isDirectional(name) && "ds-icon--flip", className)}
      role={label ? "img" : undefined}
      aria-label={label}
      aria-hidden={label ? undefined : true}
    >
      {iconDrawing(name)}
    </svg>
  );
}
