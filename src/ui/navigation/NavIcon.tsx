/*
 * Shows the picture for a navigation entry, with the line icon as fallback and an optional caption
 * below. The picture is hidden from screen readers, so the accessible name has to come from the
 * caption or the surrounding control. Directional icons get a flip class.
 */
import { type NavIconName, navPictures } from "@/ui/artwork/navPictures";
import { Picture } from "@/ui/artwork/Picture";
import { Icon } from "@/ui/icons/Icon";
import { type IconName, isDirectional } from "@/ui/icons/iconRegistry";

interface NavIconProps {
  name: NavIconName;
  active?: boolean;
  caption?: string;
}

/** Falls back to the line icon. */
export function NavIcon({ name, active = false, caption }: NavIconProps) {
  return (
    <>
      <span
        className="ds-nav-icon"
        data-icon={name}
        data-active={active || undefined}
        aria-hidden="true"
      >
        <Picture
          src={navPictures[name]}
          width={128}
          height={128}
          className={isDirectional(name) ? "ds-icon--flip" : undefined}
          fallback={<Icon name={strokeIcon(name)} size="xl" />}
        />
      </span>
      {caption && <span className="ds-nav-caption">{caption}</span>}
    </>
  );
}

/**
 * Maps a picture name to a line icon name. They are the same except for "tableChat", which uses
 * "chat".
 */
function strokeIcon(name: NavIconName): IconName {
  return name === "tableChat" ? "chat" : name;
}
