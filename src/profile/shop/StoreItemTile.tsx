/*
 * Renders one item for sale and decides whether it can be bought, and if not, why. Everything
 * derives from the item's record and the wallet: the layout from what sort of item it is, the note
 * and the button's state from ownership, price, level and balance. A wearable item gets a preview
 * that can hold the same buy button as the tile, so both ways of buying run through one handler.
 * An item the player keeps leads to the inventory instead.
 */
import { canAfford, gemPrice, itemTitle, type Wallet } from "@/account/economy/economyFigures";
import type { StoreItem } from "@/account/economy/shopRecords";
import { useGameNames } from "@/catalog/online/useGames";
import { paths } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { cosmeticKind } from "@/ui/avatars/cosmetics";
import { Button } from "@/ui/buttons/Button";
import { CatalogTile } from "@/ui/economy/CatalogTile";
import { DiscountBadge } from "@/ui/economy/DiscountBadge";
import { PriceTag } from "@/ui/economy/PriceTag";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { FramePreviewTile } from "../looks/FramePreviewTile";
import { useTileFocus } from "../looks/useTileFocus";
import { BuyButton } from "./BuyButton";
import { itemArtwork, kindIcon } from "./shelves";

interface StoreItemTileProps {
  item: StoreItem;
  /** Null if the balance isn't known; then the server decides. */
  wallet: Wallet | null;
  /** Buying is disabled. */
  blocked: boolean;
  onBuy: (item: StoreItem, name: string) => void;
}

export function StoreItemTile({ item, wallet, blocked, onBuy }: StoreItemTileProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const gameName = useGameNames();
  // The ref goes to the tile and ask is called on each purchase, before the callback. The hook is
  // also told when buying is blocked.
  const { place, ask } = useTileFocus(blocked);
  const { slug, kind, gameId, multiplier, consumable, owned, locked, requiredLevel } = item;
  const name = itemTitle(t, item);
  const price = gemPrice(item);
  const isLook = cosmeticKind(slug) !== null;
  const isBooster = multiplier !== null;
  // A consumable can be bought again although the player owns one, so it never counts as kept.
  const isKept = owned && !consumable;
  // True only if both balance and price are known. With a wallet of null the button isn't disabled
  // for lack of funds.
  const tooDear = wallet !== null && price !== null && !canAfford(wallet, price);

  // Gives the first reason that applies, so an item that is both locked and too dear mentions just
  // the level. The last line may yield false, which React renders as nothing.
  const note = () => {
    if (isKept) return null;
    if (!price) return t("economy.errors.item_not_priced");
    if (locked) {
      return (
        <span className="inline-flex items-center gap-1 font-bold text-ds-text">
          <Icon name="lock" size="sm" />
          {t("economy.store.requiresLevel", { n: requiredLevel })}
        </span>
      );
    }
    return tooDear && t("economy.errors.insufficient_funds");
  };

  // The preview gets this function itself and can pass a callback that closes it; the tile calls
  // it without one, so the default does nothing. A new reason in the note also has to be added to
  // the disabled condition, because the two are written separately.
  const buyButton = (close = () => {}) => (
    <BuyButton
      size="sm"
      name={name}
      price={price}
      wallet={wallet}
      disabled={blocked || !price || locked || tooDear}
      onPress={() => {
        // The preview closes before the purchase starts, so whatever the purchase brings up
        // doesn't have to compete with it.
        close();
        ask();
        onBuy(item, name);
      }}
    />
  );

  return (
    <CatalogTile
      ref={place}
      layout={isLook ? "gallery" : isBooster ? "product" : "row"}
      tone={isBooster ? "primary" : "neutral"}
      icon={kindIcon(kind)}
      artwork={itemArtwork(slug)}
      media={
        isLook && (
          <FramePreviewTile
            gallery
            slug={slug}
            name={name}
            action={isKept ? undefined : buyButton}
          />
        )
      }
      name={name}
      meta={isBooster ? t("economy.store.boostValue", { multiplier }) : !isLook && gameName(gameId)}
      badges={
        <>
          {price?.offer && (
            <Badge tone="danger" size="sm">
              {price.offerTitle || t(price.offer)}
            </Badge>
          )}
          {price && <DiscountBadge {...price} />}
          {isKept && (
            <Badge tone="success" size="sm" icon={<Icon name="check" size="sm" />}>
              {t("economy.store.owned")}
            </Badge>
          )}
        </>
      }
      note={note()}
      price={price && <PriceTag price={price} size="lg" />}
      action={
        isKept ? (
          <Button size="sm" variant="special" onClick={() => navigate(paths.inventory)}>
            {t("economy.inventory.open")}
          </Button>
        ) : (
          buyButton()
        )
      }
    />
  );
}
