import "./catalog.css";
import type { ReactNode, Ref } from "react";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneClasses } from "@/ui/foundations/tones";
import type { IconName } from "@/ui/icons/Icon";
import { Card } from "@/ui/surfaces/Card";
import { CatalogArt } from "./CatalogArt";

interface CatalogTileProps {
  ref?: Ref<HTMLLIElement>;
  icon?: IconName;
  /** The address of a picture. */
  artwork?: string;
  /** Takes the place of picture and icon. */
  media?: ReactNode;
  name: ReactNode;
  meta?: ReactNode;
  badges?: ReactNode;
  price?: ReactNode;
  action?: ReactNode;
  note?: ReactNode;
  tone?: Tone;
  /** One line of a list, a card with room for a few sentences, or one of a shelf of pictures. */
  layout?: "row" | "product" | "gallery";
  className?: string;
}

/** Something of the shop or of the player's own things, as an item of a list. */
export function CatalogTile({
  ref,
  icon,
  artwork,
  media,
  name,
  meta,
  badges,
  price,
  action,
  note,
  tone = "neutral",
  layout = "row",
  className,
}: CatalogTileProps) {
  const gallery = layout === "gallery";
  const picture =
    media ||
    ((icon || artwork) && (
      <span
        className={joinClasses("ds-catalog-item__art", tone === "neutral" && "text-ds-muted")}
        aria-hidden="true"
      >
        <CatalogArt icon={icon} artwork={artwork} />
      </span>
    ));
  return (
    <li
      ref={ref}
      tabIndex={-1}
      data-layout={layout}
      className={joinClasses(
        "ds-catalog-item",
        gallery && "ds-catalog-tile",
        toneClasses[tone],
        className,
      )}
    >
      <Card pad={gallery ? "sm" : "md"} className="ds-catalog-item__card">
        {picture}
        <div className="ds-catalog-item__copy">
          <p className={joinClasses("text-ds-sm font-extrabold", layout === "row" && "truncate")}>
            {name}
          </p>
          {meta &&
            (layout === "product" ? (
              <p className="text-ds-muted text-ds-xs">{meta}</p>
            ) : (
              <p className="truncate text-ds-2xs text-ds-muted">{meta}</p>
            ))}
          <div className="ds-catalog-item__badges">{badges}</div>
          {note && <div className="ds-catalog-item__note">{note}</div>}
        </div>
        {(price || action) && (
          <div className="ds-catalog-item__actions">
            {price}
            {action}
          </div>
        )}
      </Card>
    </li>
  );
}
