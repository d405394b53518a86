/*
 * Builds the shop and inventory answers, sells single items and a daily set, and starts boosters.
 * Both ways of buying end in `sell`, which makes its checks before it charges the ledger and only
 * then hands the items out. Starting a booster later uses up one of the bought ones and sets the
 * account's single running boost. Times are handled in seconds and become ISO text only in the
 * answers.
 */
import { LOOK_SETS, type LookSet } from "../../src/account/economy/lookSets";
import type { Price } from "../../src/domain/price";
import { cosmeticKind } from "../../src/ui/avatars/cosmetics";
import type { Account } from "../accounts";
import { dayAt, startOfDay } from "../season/calendar";
import { levelOf } from "../season/standing";
import { refuseEconomy, spend } from "./ledger";
import { SLOTS, wornIn, wornNow } from "./looks";
import { itemBy, SHELF, type ShelfItem } from "./shelf";
import { grantLook, loanEndOf } from "./wardrobe";

/**
 * The order of the keys decides the daily rotation, so adding or moving a set changes which one a
 * given day gets.
 */
const SET_KEYS = Object.keys(LOOK_SETS) as LookSet[];
/** Price of a set as a share of the sum of its items. */
const SET_SHARE = 0.75;

/** The items on sale, with what this player owns and may buy. */
export function shopAnswer(account: Account, now: number) {
  const bundle = bundleOf(dayAt(now));
  return {
    items: SHELF.map((item) => itemAnswer(account, item)),
    offers: [{ ...bundle, items: bundle.items.map((item) => itemAnswer(account, item)) }],
  };
}

/** Refuses items that the player already owns. Boosters can be bought repeatedly. */
export function buyItem(account: Account, id: string, now: number): void {
  // An unknown id ends here, so `sell` always gets a real item.
  const item = itemBy("id", id) ?? refuseEconomy("item_unavailable");
  sell(account, [item], item.paid, now);
}

/** Buys today's set at its full price, even if the player owns parts of it. */
export function buyBundle(account: Account, id: string, now: number): void {
  const bundle = bundleOf(dayAt(now));
  // The id contains the day. An offer loaded before midnight is refused afterwards, instead of
  // charging for a different set.
  if (bundle.id !== id) refuseEconomy("item_unavailable");
  sell(account, bundle.items, bundle.price.paid, now);
}

/** Starts a booster. Refuses while one of at least the same strength is active. */
export function startBooster(account: Account, id: string, now: number): void {
  const { belongings } = account;
  const item = itemBy("id", id);
  // An unknown id also ends up as 0, so the next line refuses it like a booster that has run out.
  const held = (item && belongings.boosters.get(item.slug)) ?? 0;
  if (!item?.booster || held === 0) refuseEconomy("item_not_owned");
  // Comes before the count is lowered, so a refusal doesn't use up a booster.
  if (isOutdone(account, item, now)) refuseEconomy("effect_already_active");
  const { multiplier, hours } = item.booster;
  belongings.boosters.set(item.slug, held - 1);
  // Replaces a weaker or expired boost; its remaining time isn't added. A booster of 24 hours ends
  // at `now + 86400`.
  belongings.boost = { multiplier, expiresAt: now + hours * 3600 };
}

/** What the player owns and wears. */
export function inventoryAnswer(account: Account, now: number) {
  const { wardrobe, boosters, boost } = account.belongings;
  const worn = wornNow(account.appearance, now);
  // `loanEndOf` gives null for owned looks and a time for borrowed ones. Both belong in the list,
  // so only undefined is left out.
  const looks = SHELF.filter(({ slug }) => loanEndOf(wardrobe, slug, now) !== undefined);
  const held = SHELF.filter(({ slug }) => (boosters.get(slug) ?? 0) > 0);
  return {
    items: looks.map((item) => {
      const end = loanEndOf(wardrobe, item.slug, now) ?? null;
      return {
        ...nameOf(item),
        gameId: null,
        owned: end === null,
        rentedUntil: end && isoText(end),
        available: true,
        displayed: true,
        slot: cosmeticKind(item.slug),
      };
    }),
    loadout: Object.fromEntries(
      SLOTS.flatMap((slot) => {
        const slug = wornIn(worn, slot);
        return slug ? [[slot, { slug, payload: {} }]] : [];
      }),
    ),
    consumables: held.map((item) => ({
      ...nameOf(item),
      multiplier: item.booster?.multiplier,
      quantity: boosters.get(item.slug),
      useBlockedReason: isOutdone(account, item, now)
        ? "economy.errors.effect_already_active"
        : null,
    })),
    boost:
      boost && boost.expiresAt > now ? { ...boost, expiresAt: isoText(boost.expiresAt) } : null,
  };
}

function sell(account: Account, items: readonly ShelfItem[], price: number, now: number): void {
  // A set is refused only if every item is owned, while one locked item is enough to refuse it
  // all.
  if (items.every((item) => isOwned(account, item))) refuseEconomy("item_already_owned");
  if (items.some((item) => isLocked(account, item))) refuseEconomy("level_too_low");
  const { ledger, boosters } = account.belongings;
  // Paying comes before handing out, so nothing is given away if `spend` throws.
  spend(ledger, price, items.map(({ slug }) => slug).join(", "), now);
  for (const { slug, booster } of items) {
    // Boosters only raise a count and don't enter `wardrobe.owned`, which is why `isOwned` doesn't
    // stop a second purchase.
    if (booster) boosters.set(slug, (boosters.get(slug) ?? 0) + 1);
    else grantLook(account, slug, now);
  }
}

/** The set on offer changes every day at midnight. */
function bundleOf(day: number) {
  const key = SET_KEYS[day % SET_KEYS.length]!;
  // Each slug in `LOOK_SETS` must be on the shelf, or the sum below throws.
  const items = LOOK_SETS[key].map((slug) => itemBy("slug", slug)!);
  // Adds up current prices, so the set's reduction comes on top of a sale. Items at 90 and 100
  // give a list price of 190 and a set price of 143, rounded from 142.5.
  const list = items.reduce((sum, { paid }) => sum + paid, 0);
  return {
    id: `${key}-${day}`,
    title: "",
    titleKey: `economy.store.sets.${key}`,
    items,
    price: priceOf(list, Math.round(list * SET_SHARE)),
    availableUntil: isoText(startOfDay(day + 1)),
  };
}

function itemAnswer(account: Account, item: ShelfItem) {
  const { kind, requiredLevel, booster, list, paid } = item;
  const price = priceOf(list, paid);
  return {
    ...nameOf(item),
    kind,
    gameId: null,
    ...(booster && { multiplier: booster.multiplier }),
    consumable: booster !== null,
    owned: isOwned(account, item),
    locked: isLocked(account, item),
    requiredLevel,
    prices: { gem: paid < list ? { ...price, offer: "economy.offer.sale" } : price },
  };
}

const nameOf = ({ id, slug }: ShelfItem) => ({ id, slug, titleKey: `economy.items.${slug}` });
const isoText = (seconds: number) => new Date(seconds * 1000).toISOString();

function priceOf(list: number, paid: number): Price {
  // The discount is an amount in gems, not a percentage: 120 reduced to 90 gives 30.
  return { currency: "gem", list, paid, discount: list - paid };
}

const isOwned = ({ belongings }: Account, { slug }: ShelfItem) =>
  belongings.wardrobe.owned.has(slug);
const isLocked = ({ standing }: Account, { requiredLevel }: ShelfItem) =>
  levelOf(standing).level < requiredLevel;

/**
 * A boost that ends exactly now no longer counts. Equal strength does, so two boosters with
 * multiplier 2 block each other.
 */
function isOutdone({ belongings }: Account, { booster }: ShelfItem, now: number): boolean {
  const { boost } = belongings;
  return Boolean(
    boost && booster && boost.expiresAt > now && boost.multiplier >= booster.multiplier,
  );
}
