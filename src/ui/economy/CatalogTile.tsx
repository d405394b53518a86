/*
 * Lays out one item as a list element with a card: picture, texts, then price and action. `layout`
 * is passed to the stylesheet as a data attribute and also decides here about padding and the
 * cutting of long texts. CatalogArt chooses between picture and icon unless the caller supplies
 * `media`.
 */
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
  /** URL of a picture. */
  artwork?: string;
  /** Replaces picture and icon. */
  media?: ReactNode;
  /**
   * Cut off at one line in the `row` layout only.
   */
  name: ReactNode;
  /**
   * Wraps in the `product` layout and is cut off at one line in the other two.
   */
  meta?: ReactNode;
  badges?: ReactNode;
  price?: ReactNode;
  action?: ReactNode;
  note?: ReactNode;
  tone?: Tone;
  /** `row`: one line. `product`: a card with a description. `gallery`: a picture with a caption. */
  layout?: "row" | "product" | "gallery";
  className?: string;
}

/** An item of the shop or the inventory. Must be inside a list. */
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
  // The art is decoration beside the name, so it is hidden from screen readers. `media` is
  // rendered as given, without that wrapper, so its content stays readable to them. Without any of
  // the three, no wrapper is rendered.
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
  // The `tabIndex` of -1 lets code that holds the ref focus the item, while the Tab key still
  // skips it.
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
