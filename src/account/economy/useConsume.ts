/*
 * Lets a player use up an item from the inventory and reports the outcome in a toast. The item's
 * id is the key of the write, and the quantity shown beforehand serves to recognize from a reread
 * inventory whether the item was used.
 */
import type { ApiResult } from "@/core/requests/request";
import { useToast } from "@/ui/toasts/useToast";
import { economyApi, economyErrorKey } from "./economyApi";
import { type Consumable, readInventory } from "./shopRecords";
import { readWalletAnd, useEconomyWrite } from "./useEconomyWrite";

export interface ItemUse {
  /** Ids of the items being used. */
  using: readonly string[];
  /** Uses an item and shows the result. */
  use(item: Consumable): void;
}

/** `reread` reloads the inventory. */
export function useConsume(reread: () => Promise<boolean>): ItemUse {
  const pushToast = useToast();
  const { busy, write } = useEconomyWrite(() => readWalletAnd(reread));

  function use({ id, useBlockedReason, quantity }: Consumable): void {
    if (useBlockedReason) return;
    void write({
      key: id,
      send: () => economyApi.consume(id),
      recall: () => hasFewerThan(quantity, id),
      receive: show,
    });
  }

  function show(result: ApiResult): void {
    if (result.ok) {
      pushToast({ icon: "sparkles", messageKey: "economy.inventory.used", tone: "success" });
      return;
    }
    // An unanswered request gets the generic text; a refusal without a usable key of its own gets
    // the text for an item that isn't owned.
    const messageKey = economyErrorKey(result, "economy.errors.item_not_owned");
    pushToast({ icon: "sparkles", messageKey, tone: "danger" });
  }

  return { using: busy, use };
}

/** Returns null if the inventory can't be read. */
async function hasFewerThan(quantity: number, id: string): Promise<boolean | null> {
  const { ok, data } = await economyApi.inventory();
  if (!ok) return null;
  const held = readInventory(data).consumables.find((item) => item.id === id);
  // An item missing from the list counts as 0, so using the last one gives 0 < 1, which is true.
  return (held?.quantity ?? 0) < quantity;
}
