import { useState } from "react";
import { useToast } from "@/ui/toasts/useToast";
import { economyApi, economyErrorKey } from "./economyApi";
import { type Consumable, readInventory } from "./shopRecords";
import { readWalletAnd, useEconomyWrite } from "./useEconomyWrite";

/** Uses an item and shows the result. `reread` reloads the inventory. */
export function useConsume(reread: () => Promise<boolean>): {
  /** Id of the item being used. */
  using: string | null;
  use(item: Consumable): Promise<void>;
} {
  const pushToast = useToast();
  const { busy, write } = useEconomyWrite(() => readWalletAnd(reread));
  const [latest, setLatest] = useState<string | null>(null);

  async function use({ id, useBlockedReason, quantity }: Consumable): Promise<void> {
    if (useBlockedReason) return;
    const result = await write(
      () => {
        setLatest(id);
        return economyApi.consume(id);
      },
      async () => (await quantityOf(id)) < quantity,
    );
    if (!result) return;
    if (!result.ok) {
      const messageKey = economyErrorKey(result, "economy.errors.item_not_owned");
      pushToast({ icon: "sparkles", messageKey, tone: "danger" });
      return;
    }
    pushToast({ icon: "sparkles", messageKey: "economy.inventory.used", tone: "success" });
  }

  return { using: busy ? latest : null, use };
}

/** Returns how many the player has, or Infinity if unknown. */
async function quantityOf(id: string): Promise<number> {
  const { ok, data } = await economyApi.inventory();
  const held = readInventory(data).consumables.find((item) => item.id === id);
  return ok ? (held?.quantity ?? 0) : Number.POSITIVE_INFINITY;
}
