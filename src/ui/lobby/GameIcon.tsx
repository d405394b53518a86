import { iconSizes } from "../artwork/iconSizes";
import { Picture } from "../artwork/Picture";
import { joinClasses } from "../foundations/joinClasses";
import { Icon } from "../icons/Icon";

const SHOWN_PX = 88;

interface GameIconProps {
  src: string;
  /** Visible from the start, so load it first. */
  eager?: boolean;
  /** Overrides the size, for example `size-12`. */
  className?: string;
}

/** Falls back to the icon for all games. */
export function GameIcon({ src, eager = false, className }: GameIconProps) {
  return (
    <span className={joinClasses("ds-game-icon size-22", className)} aria-hidden="true">
      <Picture
        src={src}
        {...iconSizes(src, SHOWN_PX)}
        width={96}
        height={96}
        loading={eager ? "eager" : "lazy"}
        fallback={<Icon name="games" />}
      />
    </span>
  );
}
