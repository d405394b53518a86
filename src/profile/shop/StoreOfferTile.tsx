/*
 * Renders a bundle as a tile with its contents, price, deadline and buy button. The items are
 * sorted into those the player keeps, those still locked and those that can be worn, and these
 * lists feed the notes, the obstacle and the portrait. One obstacle at most is determined per
 * render, and the same value both explains and disables the button, so the two can't disagree.
 * Owning part of a bundle only adds a warning; owning all of it prevents the purchase.
 */
import { canAfford, itemTitle, type Wallet } from "@/account/economy/economyFigures";
import type { StoreOffer } from "@/account/economy/shopRecords";
import { useKnownMe } from "@/account/useMe";
import { useListFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Avatar } from "@/ui/avatars/Avatar";
import { applyEquipped, cosmeticKind } from "@/ui/avatars/cosmetics";
import { ProfileBanner } from "@/ui/avatars/ProfileBanner";
import { CatalogTile } from "@/ui/economy/CatalogTile";
import { DiscountBadge } from "@/ui/economy/DiscountBadge";
import { PriceTag } from "@/ui/economy/PriceTag";
import { useEnded, useEndText } from "../looks/useEnd";
import { useTileFocus } from "../looks/useTileFocus";
import { BuyButton } from "./BuyButton";

interface StoreOfferTileProps {
  offer: StoreOffer;
  /** Null if the balance isn't known; then the server decides. */
  wallet: Wallet | null;
  /** Buying is disabled. */
  blocked: boolean;
  onBuy: (offer: StoreOffer) => void;
}

/** A bundle of several items. */
export function StoreOfferTile({ offer, wallet, blocked, onBuy }: StoreOfferTileProps) {
  const { t } = useTranslation();
  const list = useListFormat({ type: "conjunction", style: "short" });
  const endText = useEndText();
  const { place, ask } = useTileFocus(blocked);
  const { items, price, availableUntil } = offer;
  // The end is tracked by a hook rather than compared here. Once it is reached, the deadline note
  // gives way to the expired message and the button is disabled.
  const ended = useEnded(availableUntil);
  const namesOf = (some: StoreOffer["items"]) =>
    list.format(some.map((item) => itemTitle(t, item)));

  // An empty title counts as missing, so the name is then derived from the offer like that of a
  // single item.
  const name = offer.title || itemTitle(t, offer);
  const kept = items.filter(({ owned, consumable }) => owned && !consumable);
  // With two of three items kept, the duplicates are listed and the bundle can still be bought;
  // with three of three it can't. A bundle without items also counts as fully kept, since 0 equals
  // 0.
  const allKept = kept.length === items.length;
  const locked = items.filter((item) => item.locked);
  const looks = items.map(({ slug }) => slug).filter((slug) => cosmeticKind(slug) !== null);

  // The order sets the priority: an expired bundle says so even if it is also locked or too dear.
  // It must return null if nothing is in the way, because the button is disabled by any other
  // value, even false or an empty string.
  const obstacle = () => {
    if (ended) return t("economy.inventory.expired");
    if (allKept) return t("economy.store.allOwned");
    if (locked.length > 0) {
      // The whole bundle needs the highest level among its locked items: with levels 5 and 12 the
      // note says 12. The check above guarantees at least one entry; Math.max without arguments
      // would give -Infinity.
      const n = Math.max(...locked.map(({ requiredLevel }) => requiredLevel));
      return t("economy.store.requiresLevel", { n });
    }
    return wallet && !canAfford(wallet, price) ? t("economy.errors.insufficient_funds") : null;
  };
  const reason = obstacle();

  return (
    <CatalogTile
      ref={place}
      layout="product"
      tone="primary"
      icon="sparkles"
      media={looks.length > 0 && <Worn looks={looks} />}
      name={name}
      meta={namesOf(items)}
      badges={<DiscountBadge {...price} />}
      note={
        <>
          {kept.length > 0 && !allKept && (
            <p>{t("economy.store.duplicates", { items: namesOf(kept) })}</p>
          )}
          {availableUntil && !ended && (
            <p>{t("economy.store.offerUntil", { until: endText(availableUntil) })}</p>
          )}
          {reason && <p className="font-extrabold text-ds-text">{reason}</p>}
        </>
      }
      price={<PriceTag price={price} size="lg" />}
      action={
        <BuyButton
          name={name}
          price={price}
          wallet={wallet}
          disabled={blocked || reason !== null}
          onPress={() => {
            ask();
            onBuy(offer);
          }}
        />
      }
    />
  );
}

/** The player's portrait with the items of the bundle. */
function Worn({ looks }: { looks: readonly string[] }) {
  // The player may not be known yet. The portrait is then drawn without a picture of theirs but
  // still wears the bundle's looks.
  const me = useKnownMe();
  const appearance = applyEquipped(looks);
  return (
    <span className="shop-bundle" aria-hidden="true">
      <ProfileBanner appearance={appearance} />
      <Avatar url={me?.avatarUrl} avatar={me?.avatar} appearance={appearance} className="size-14" />
    </span>
  );
}
