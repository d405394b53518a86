import { useEffect, useRef } from "react";
import { fieldsOf } from "@/core/reading";
import type { ApiResult } from "@/core/requests/request";
import type { ResourceState } from "@/core/requests/useResource";
import type { Price } from "@/domain/price";
import { cosmeticKind } from "@/ui/avatars/cosmetics";
import { useToast } from "@/ui/toasts/useToast";
import { economyApi, economyErrorKey } from "./economyApi";
import { gemPrice } from "./economyFigures";
import type { LookPrize, StoreCatalog, StoreItem, StoreOffer } from "./shopRecords";
import { readWalletAnd, useEconomyWrite } from "./useEconomyWrite";
import { sendFrameEvent } from "./useLookChange";
import { latestShop } from "./useShop";
import { walletStore } from "./wallet";

export interface Purchase {
  /** Buying is disabled. */
  busy: boolean;
  buyItem(item: StoreItem, name: string): void;
  buyOffer(offer: StoreOffer): void;
}

interface Wanted {
  price: Price | null;
  items: readonly StoreItem[];
  /** The item to show afterwards; null if a message is enough. */
  look: LookPrize | null;
  send(): Promise<ApiResult>;
}

/** Buys items and shows the result. `gotLook` is called with an item that can be worn. */
export function usePurchase(
  shop: Pick<ResourceState<StoreCatalog>, "refreshing" | "failed" | "reload">,
  gotLook: (look: LookPrize) => void,
): Purchase {
  const pushToast = useToast();
  const isGone = useRef(false);
  const { busy, write } = useEconomyWrite(() => readWalletAnd(shop.reload));

  useEffect(() => {
    isGone.current = false;
    return () => {
      isGone.current = true;
    };
  }, []);

  function tellBought({ look }: Wanted): void {
    if (look) gotLook(look);
    else pushToast({ icon: "shop", messageKey: "economy.store.bought", tone: "reward" });
  }

  async function buy(wanted: Wanted): Promise<void> {
    if (shop.refreshing || shop.failed) return;
    const gems = gemsHeld();
    const cost = wanted.price?.paid ?? 0;
    // If the answer is lost: a paid item is recognised by the balance, a free one by the inventory.
    const isBought = () =>
      cost > 0 ? gems !== null && gemsHeld() === gems - cost : haveArrived(wanted.items);
    const result = await write(
      wanted.send,
      () => isBought() && { receipt: {} },
      () => tellBought(wanted),
    );
    if (!result || isGone.current) return;
    if (result.ok && fieldsOf(result.data).receipt) {
      tellBought(wanted);
      return;
    }
    const messageKey = economyErrorKey(result, "economy.errors.item_unavailable");
    pushToast({ icon: "shop", messageKey, tone: "danger" });
  }

  return {
    busy: busy || shop.refreshing,
    buyItem(item, name) {
      const { id, slug } = item;
      void buy({
        price: gemPrice(item),
        items: [item],
        look: cosmeticKind(slug) && { id, slug, name },
        send: () => {
          sendFrameEvent(slug, "purchase_intent");
          return economyApi.buyItem(id);
        },
      });
    },
    buyOffer({ id, price, items }) {
      void buy({ price, items, look: null, send: () => economyApi.buyBundle(id) });
    },
  };
}

/** Whether the player now owns all items, and didn't before. */
function haveArrived(items: readonly StoreItem[]): boolean {
  const { items: single = [], offers = [] } = latestShop() ?? {};
  const sold = [...single, ...offers.flatMap((offer) => offer.items)];
  const missing = items.filter(({ owned }) => !owned);
  const isOwned = (id: string) => sold.some((item) => item.id === id && item.owned);
  return missing.length > 0 && missing.every(({ id }) => isOwned(id));
}

const gemsHeld = () => walletStore.get().wallet?.balances.gem ?? null;
