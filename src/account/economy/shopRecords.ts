import { type Fields, fieldsOf, numberOf, recordsOf, textOf } from "@/core/requests/readFields";
import type { LookSlot } from "@/domain/appearance";
import type { Price } from "@/domain/price";
import type { Priced, Titled } from "./economyFigures";

/* What the shop sells and what the player has of it. Times are date texts. */

export interface StoreCatalog {
  items: readonly StoreItem[];
  /** Bundles. */
  offers: readonly StoreOffer[];
}

export interface StoreItem extends Titled, Priced<GemPrice> {
  id: string;
  /** The look, or another thing that this version may not know. */
  slug: string;
  kind: string;
  /** The game that it belongs to. */
  gameId: string | null;
  /** What a booster makes of the experience of a match. */
  multiplier: number | null;
  /** It is used up, and can be bought again. */
  consumable: boolean;
  owned: boolean;
  /** The player's level is too low. */
  locked: boolean;
  requiredLevel: number;
}

export interface GemPrice extends Price {
  /** Translation key of a badge that says why it is reduced. */
  offer: string | null;
  /** Its text, where the shop has one of its own. */
  offerTitle: string | null;
}

export interface StoreOffer extends Titled {
  id: string;
  /** Its own name; empty where the key names it. */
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
  /** Held for good. */
  owned: boolean;
  /** The end of a loan. */
  rentedUntil: string | null;
  /** May be worn now. */
  available: boolean;
  /** Games and profiles show it. */
  displayed: boolean;
  /** Null for what cannot be worn. */
  slot: LookSlot | null;
}

/** What is worn, by its slot. */
export type Loadout = Readonly<Partial<Record<LookSlot, { slug: string }>>>;

export interface Consumable extends Titled {
  id: string;
  slug: string;
  multiplier: number | null;
  quantity: number;
  /** Translation key of why it can't be used now. */
  useBlockedReason: string | null;
}

/** A look that the player has just won or bought. */
export interface LookPrize {
  /** What the shop calls it. */
  id: string;
  slug: string;
  name: string;
  /** What else came with it. */
  details?: string;
  /** The end of a loan. */
  until?: string | null;
}

const LOOK_SLOTS: readonly LookSlot[] = ["frame", "banner", "name_color"];

export function readStoreCatalog(data: unknown): StoreCatalog {
  const { items, offers } = fieldsOf(data);
  return { items: recordsOf(items).map(readStoreItem), offers: recordsOf(offers).map(readOffer) };
}

export function readInventory(data: unknown): InventoryView {
  const { items, loadout, consumables, boost } = fieldsOf(data);
  const { multiplier, expiresAt } = fieldsOf(boost);
  return {
    items: recordsOf(items).map(readInventoryItem),
    loadout: readLoadout(fieldsOf(loadout)),
    consumables: recordsOf(consumables).map(readConsumable),
    boost:
      typeof expiresAt === "string" ? { multiplier: numberOf(multiplier, 1), expiresAt } : null,
  };
}

function readStoreItem(item: Fields): StoreItem {
  const { kind, gameId, multiplier, consumable, owned, locked, requiredLevel, prices } = item;
  const { gem } = fieldsOf(prices);
  return {
    ...readNamed(item),
    kind: textOf(kind, ""),
    gameId: textOf(gameId, null),
    multiplier: numberOf(multiplier, null),
    consumable: consumable === true,
    owned: owned === true,
    locked: locked === true,
    requiredLevel: numberOf(requiredLevel, 1),
    prices: gem ? { gem: readGemPrice(fieldsOf(gem)) } : {},
  };
}

function readGemPrice(price: Fields): GemPrice {
  const { offer, offerTitle } = price;
  return { ...readPrice(price), offer: textOf(offer, null), offerTitle: textOf(offerTitle, null) };
}

function readPrice({ list, paid, discount }: Fields): Price {
  const due = numberOf(paid, 0);
  return {
    currency: "gem",
    list: numberOf(list, due),
    paid: due,
    discount: numberOf(discount, 0),
  };
}

function readOffer(offer: Fields): StoreOffer {
  const { title, items, price, availableUntil } = offer;
  return {
    ...readNamed(offer),
    title: textOf(title, ""),
    items: recordsOf(items).map(readStoreItem),
    price: readPrice(fieldsOf(price)),
    availableUntil: textOf(availableUntil, null),
  };
}

function readInventoryItem(item: Fields): InventoryItem {
  const { gameId, owned, rentedUntil, available, displayed, slot } = item;
  return {
    ...readNamed(item),
    gameId: textOf(gameId, null),
    owned: owned === true,
    rentedUntil: textOf(rentedUntil, null),
    available: available === true,
    displayed: displayed === true,
    slot: LOOK_SLOTS.find((known) => known === slot) ?? null,
  };
}

function readLoadout(worn: Fields): Loadout {
  const looks = LOOK_SLOTS.map((slot) => [slot, textOf(fieldsOf(worn[slot]).slug, "")] as const);
  return Object.fromEntries(
    looks.filter(([, slug]) => slug !== "").map(([slot, slug]) => [slot, { slug }]),
  );
}

function readConsumable(item: Fields): Consumable {
  const { multiplier, quantity, useBlockedReason } = item;
  return {
    ...readNamed(item),
    multiplier: numberOf(multiplier, null),
    quantity: numberOf(quantity, 0),
    useBlockedReason: textOf(useBlockedReason, null),
  };
}

function readNamed({ id, slug, titleKey, fallbackTitleKey }: Fields) {
  return {
    id: typeof id === "number" ? String(id) : textOf(id, ""),
    slug: textOf(slug, ""),
    titleKey: textOf(titleKey, ""),
    fallbackTitleKey: textOf(fallbackTitleKey, null),
  };
}
