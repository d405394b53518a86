import type { Appearance, LookSlot } from "../../src/domain/appearance";
import { cosmeticKind } from "../../src/ui/avatars/cosmetics";
import type { Account } from "../accounts";
import type { Wardrobe } from "./belongings";
import { refuseEconomy } from "./ledger";
import { dressed, wornIn } from "./looks";
import { itemBy } from "./shelf";

/** When a loan ends: null if the player owns the look, undefined if they may not wear it. */
export function loanEndOf({ owned, loans }: Wardrobe, slug: string, now: number) {
  if (owned.has(slug)) return null;
  const end = loans.get(slug) ?? 0;
  return end > now ? end : undefined;
}

/** Lends a look. Never shortens an existing loan. */
export function lend({ loans }: Wardrobe, item: string, until: number) {
  const end = Math.max(until, loans.get(item) ?? 0);
  loans.set(item, end);
  return { id: itemBy("slug", item)!.id, item, until: new Date(end * 1000).toISOString() };
}

export function wear(account: Account, slug: string, now: number): Appearance {
  const slot = cosmeticKind(slug);
  const end = loanEndOf(account.belongings.wardrobe, slug, now);
  if (!slot || end === undefined) refuseEconomy("item_not_owned");
  account.appearance = dressed(account.appearance, slot, slug, end);
  return account.appearance;
}

export function takeOff(account: Account, slot: LookSlot): Appearance {
  account.appearance = dressed(account.appearance, slot, null, null);
  return account.appearance;
}

/** Gives the player a look permanently, even if they are wearing it on loan. */
export function grantLook(account: Account, slug: string, now: number): void {
  account.belongings.wardrobe.owned.add(slug);
  const slot = cosmeticKind(slug);
  if (slot && wornIn(account.appearance, slot) === slug) wear(account, slug, now);
}
