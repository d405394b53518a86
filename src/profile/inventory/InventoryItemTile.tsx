/*
 * Shows one owned or rented item with its state and, where it can be worn, a button to put it on
 * or take it off. All flags are derived from the item, the loadout and the rental's end on each
 * render. A click only reports the item and whether it is worn; the parent does the change and
 * passes a new loadout back.
 */
import { itemTitle } from "@/account/economy/economyFigures";
import type { InventoryItem, Loadout } from "@/account/economy/shopRecords";
import type { LookChange } from "@/account/economy/useLookChange";
import { useGameNames } from "@/catalog/online/useGames";
import { useTranslation } from "@/i18n/useTranslation";
import { cosmeticKind } from "@/ui/avatars/cosmetics";
import { Button } from "@/ui/buttons/Button";
import { CatalogTile } from "@/ui/economy/CatalogTile";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { FramePreviewTile } from "../looks/FramePreviewTile";
import { useEnded, useEndText } from "../looks/useEnd";
import { useTileFocus } from "../looks/useTileFocus";

interface InventoryItemTileProps {
  item: InventoryItem;
  loadout: Loadout;
  /** Another change is being saved. */
  busy: boolean;
  offline: boolean;
  onChange: LookChange["change"];
}

/** An owned or borrowed item. */
export function InventoryItemTile({
  item,
  loadout,
  busy,
  offline,
  onChange,
}: InventoryItemTileProps) {
  const { t } = useTranslation();
  const gameName = useGameNames();
  const endText = useEndText();
  const { place, ask } = useTileFocus(busy);
  const { slug, owned, rentedUntil, available, displayed, slot, gameId } = item;
  // Owned items pass null, so a leftover rental date can't make them count as ended.
  const ended = useEnded(owned ? null : rentedUntil);
  const isUsable = available && !ended;
  const isWearable = displayed && slot !== null;
  // An ended rental isn't shown as worn even if the loadout still names it. The slot check inside
  // isWearable has to come first, because the slot is the key into the loadout.
  const isWorn = isWearable && isUsable && loadout[slot] === slug;
  // Looks get the gallery preview, and only they can be taken off: for any other wearable item the
  // button disappears once it is worn.
  const isLook = cosmeticKind(slug) !== null;
  const name = itemTitle(t, item);

  // The first match wins, so an expired rental that also isn't displayed is only called expired.
  // The result is false, and no note appears, for an item that can be worn.
  const note = () => {
    if (!owned && !isUsable) return t("economy.inventory.expired");
    if (!displayed) return t("economy.inventory.notDisplayed");
    return slot === null && t("economy.inventory.notEquippable");
  };
  const end = rentedUntil && `${t("economy.store.expires")} ${endText(rentedUntil)}`;
  const actionLabel = t(isWorn ? "economy.store.remove" : "economy.store.equip");

  return (
    <CatalogTile
      ref={place}
      layout={isLook && displayed ? "gallery" : "row"}
      tone={owned ? "success" : "info"}
      className={isWorn ? "ds-equipped" : undefined}
      icon={owned ? "bag" : "timer"}
      media={isLook && displayed && <FramePreviewTile gallery slug={slug} name={name} />}
      name={name}
      meta={gameName(gameId)}
      badges={
        <>
          {owned && (
            <Badge tone="success" size="sm" icon={<Icon name="check" size="sm" />}>
              {t("economy.store.owned")}
            </Badge>
          )}
          {!owned && end && (
            <Badge tone="info" size="sm" title={end} className="whitespace-normal">
              {end}
            </Badge>
          )}
          {isWorn && (
            <Badge tone="primary" size="sm">
              {t("economy.store.equipped")}
            </Badge>
          )}
        </>
      }
      note={note()}
      action={
        isWearable &&
        (isLook || !isWorn) && (
          <Button
            size="sm"
            variant={isWorn ? "ghost" : "special"}
            aria-label={`${actionLabel}: ${name}`}
            busy={busy}
            disabled={offline || !isUsable}
            onClick={() => {
              ask();
              // The second argument is the state before the click: true asks to take the item off,
              // false to put it on.
              onChange(item, isWorn);
            }}
          >
            {actionLabel}
          </Button>
        )
      }
    />
  );
}
