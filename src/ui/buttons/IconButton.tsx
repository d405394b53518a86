/*
 * Renders a button that shows an icon or an emblem instead of a text, with an optional count on
 * its corner. It builds on Pressable, which receives the handlers and states unchanged through
 * `rest`. The count is added to the spoken label, while the drawn badge is hidden from screen
 * readers.
 */
import type { ReactNode, Ref } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { joinClasses } from "../foundations/joinClasses";
import { useCountText } from "../foundations/useCountText";
import type { IconName } from "../icons/Icon";
import { Icon, type IconSize } from "../icons/Icon";
import { Pressable } from "./Pressable";

export type IconButtonProps = {
  label: string;
  title?: string;
  onClick?: () => void;
  /** Called when a press is likely, to preload what it opens. */
  onIntent?: () => void;
  /** Count on the corner; hidden if 0. */
  badge?: number;
  /** Higher counts are shown as this number with a plus sign. */
  badgeMax?: number;
  pressed?: boolean;
  expanded?: boolean;
  size?: IconSize;
  disabled?: boolean;
  className?: string;
  ref?: Ref<HTMLButtonElement>;
  "data-testid"?: string;
} & ({ icon: IconName; emblem?: undefined } | { icon?: undefined; emblem: ReactNode });

export function IconButton({
  icon,
  emblem,
  label,
  badge = 0,
  badgeMax = 99,
  size,
  className,
  ...rest
}: IconButtonProps) {
  const { format } = useNumberFormat();
  const countText = useCountText();
  // The label has the full count, and only the drawn badge is limited: with `badge` 150 and
  // `badgeMax` 99, a screen reader hears 150 while the corner shows 99 with a plus sign. A count
  // of 0 leaves the label as it is.
  return (
    <Pressable
      {...rest}
      scale="control"
      label={badge ? `${label} (${format(badge)})` : label}
      className={joinClasses("ds-icon-button relative grid place-items-center", className)}
    >
      {icon ? <Icon name={icon} size={size} /> : emblem}
      {badge !== 0 && (
        <span
          className="ds-icon-button__badge"
          data-count={countText(badge, badgeMax)}
          aria-hidden="true"
        />
      )}
    </Pressable>
  );
}
