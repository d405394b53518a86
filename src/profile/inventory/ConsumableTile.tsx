/*
 * Shows one consumable with its quantity and a button to use it. The tile changes nothing itself:
 * a click reaches the parent through onUse, and the parent reports back through the disabled prop.
 */
import { itemTitle } from "@/account/economy/economyFigures";
import type { Consumable } from "@/account/economy/shopRecords";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { CatalogTile } from "@/ui/economy/CatalogTile";
import { Badge } from "@/ui/surfaces/Badge";
import { useTileFocus } from "../looks/useTileFocus";
import { itemArtwork } from "../shop/shelves";

interface ConsumableTileProps {
  item: Consumable;
  disabled: boolean;
  onUse: (item: Consumable) => void;
}

/** An item that is used up. */
export function ConsumableTile({ item, disabled, onUse }: ConsumableTileProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const { place, ask } = useTileFocus(disabled);
  // A null multiplier means there is no boost value to show, so the tile becomes a plain row.
  // useBlockedReason is a translation key that serves as the note and also disables the button.
  // The quantity badge is forced left to right, so 3 reads ×3 in right-to-left languages too.
  const { slug, multiplier, quantity, useBlockedReason } = item;
  const name = itemTitle(t, item);
  return (
    <CatalogTile
      ref={place}
      layout={multiplier === null ? "row" : "product"}
      tone="primary"
      icon="sparkles"
      artwork={itemArtwork(slug)}
      name={name}
      meta={multiplier !== null && t("economy.store.boostValue", { multiplier })}
      badges={
        <Badge dir="ltr" size="sm">
          ×{format(quantity)}
        </Badge>
      }
      note={useBlockedReason && t(useBlockedReason)}
      action={
        <Button
          size="sm"
          aria-label={`${t("economy.inventory.use")}: ${name}`}
          disabled={disabled || useBlockedReason !== null}
          onClick={() => {
            // Called in the same click but ahead of onUse, because using the item can disable this
            // button.
            ask();
            onUse(item);
          }}
        >
          {t("economy.inventory.use")}
        </Button>
      }
    />
  );
}
