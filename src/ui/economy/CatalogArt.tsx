/*
 * Shows an item's picture and, if there is none or it can't be loaded, its icon; with neither it
 * renders nothing.
 */
import "./catalog.css";
import { useState } from "react";
import { Icon, type IconName } from "@/ui/icons/Icon";

interface CatalogArtProps {
  icon?: IconName;
  /** URL of a picture. */
  artwork?: string;
}

/** Falls back to the icon. */
export function CatalogArt({ icon, artwork }: CatalogArtProps) {
  // Set by the picture's error event. The next render then skips the picture.
  const [failed, setFailed] = useState(false);
  if (artwork && !failed) {
    return (
      <img
        src={artwork}
        alt=""
        width={192}
        height={192}
        loading="lazy"
        decoding="async"
        draggable={false}
        className="ds-catalog-art"
        onError={() => setFailed(true)}
      />
    );
  }
  return icon ? <Icon name={icon} size="lg" /> : null;
}
