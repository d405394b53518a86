import { isFlag, isNumber, isText, oneOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import {
  fieldsOf,
  itemsOf,
  lenientReader,
  or,
  type Reader,
  recordReader,
  strictReader,
} from "@/core/reading";
import type { LookSlot } from "@/domain/appearance";
import type { Price } from "@/domain/price";
import { type Priced, readId, type Titled } from "./economyFigures";

/* The shop and the inventory. Dates are strings. */

export interface StoreCatalog {
  items: readonly StoreItem[];
  /** Bundles. */
  offers: readonly StoreOffer[];
}

export interface StoreItem extends Titled, Priced<GemPrice> {
  id: string;
  /** Identifies the item. Can be unknown to this build. */
  slug: string;
  kind: string;
  /** The game that it belongs to. */
  gameId: string | null;
  /** Experience multiplier of a booster. */
  multiplier: number | null;
  /** Used up, and can be bought again. */
  consumable: boolean;
  owned: boolean;
  /** The player's level is too low. */
  locked: boolean;
  requiredLevel: number;
}

export interface GemPrice extends Price {
  /** Translation key of the discount's badge. */
  offer: string | null;
  /** The badge's text, if the shop sends one. */
  offerTitle: string | null;
}

export interface StoreOffer extends Titled {
  id: string;
  /** Empty if the translation key is used instead. */
  title: string;
  items: readonly StoreItem[];
  price: Price;
  availableUntil: string | null;
}

export interface InventoryView {
  items: readonly InventoryItem[];
  loadout: Loadout;
  consumables: readonly Consumable[];
  boost: { multiplier: number; expiresAt: string } | null;
}

export interface InventoryItem extends Titled {
  id: string;
  slug: string;
  gameId: string | null;
  /** Owned permanently. */
  owned: boolean;
  /** End of a loan. */
  rentedUntil: string | null;
  /** Can be worn now. */
  available: boolean;
  /** Is visible to others now. */
  displayed: boolean;
  /** Null for items that can't be worn. */
  slot: LookSlot | null;
}

/** Slugs of the worn items, by slot. */
export type Loadout = Readonly<Record<LookSlot, string | null>>;

export interface Consumable extends Titled {
  id: string;
  slug: string;
  multiplier: number | null;
  quantity: number;
  /** Translation key of the reason why it can't be used now. */
  useBlockedReason: string | null;
}

/** An item that was just won or bought. */
export interface LookPrize {
  /** The item's id in the shop. */
  id: string;
  slug: string;
  name: string;
  /** What else was in the bundle. */
  details?: string;
  /** End of a loan. */
  until?: string | null;
}

const NAMED = {
  id: readId,
  slug: or(isText, ""),
  titleKey: or(isText, ""),
  fallbackTitleKey: or(isText, null),
};

const readAmounts = lenientReader({
  list: or(isNumber, null),
  paid: or(isNumber, 0),
  discount: or(isNumber, 0),
  offer: or(isText, null),
  offerTitle: or(isText, null),
});

function readPrice(value: unknown): GemPrice {
  const amounts = readAmounts(value);
  return { ...amounts, currency: "gem", list: amounts.list ?? amounts.paid };
}

const readItem = recordReader<StoreItem>({
  ...NAMED,
  kind: or(isText, ""),
  gameId: or(isText, null),
  multiplier: or(isNumber, null),
  consumable: or(isFlag, false),
  owned: or(isFlag, false),
  locked: or(isFlag, false),
  requiredLevel: or(isNumber, 1),
  prices: lenientReader({ gem: (price) => (isRecord(price) ? readPrice(price) : null) }),
});

const readOffer = recordReader<StoreOffer>({
  ...NAMED,
  title: or(isText, ""),
  items: itemsOf(readItem),
  price: readPrice,
  availableUntil: or(isText, null),
});

export const readStoreCatalog = lenientReader<StoreCatalog>({
  items: itemsOf(readItem),
  offers: itemsOf(readOffer),
});

const readWorn: Reader<string | null> = (look) => or(isText, null)(fieldsOf(look).slug);

export const readInventory = lenientReader<InventoryView>({
  items: itemsOf(
    recordReader<InventoryItem>({
      ...NAMED,
      gameId: or(isText, null),
      owned: or(isFlag, false),
      rentedUntil: or(isText, null),
      available: or(isFlag, false),
      displayed: or(isFlag, false),
      slot: or(oneOf("frame", "banner", "name_color"), null),
    }),
  ),
  loadout: lenientReader({ frame: readWorn, banner: readWorn, name_color: readWorn }),
  consumables: itemsOf(
    recordReader<Consumable>({
      ...NAMED,
      multiplier: or(isNumber, null),
      quantity: or(isNumber, 0),
      useBlockedReason: or(isText, null),
    }),
  ),
  boost: strictReader({ expiresAt: isText }, { multiplier: or(isNumber, 1) }),
});
