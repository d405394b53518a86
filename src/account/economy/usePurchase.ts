/*
 * Buys single items and bundles with gems and reports the outcome. Both go through `buy`, which
 * sends via `useEconomyWrite` under one shared key, so one purchase runs at a time. Wallet and
 * shop are reloaded after a success or a lost response; in the latter case `recall` compares them
 * with what was noted before sending. The outcome is a toast, or a call of `gotLook` for an item
 * that can be worn.
 */
import { useEffect, useRef } from "react";
import { fieldsOf } from "@/core/reading";
import type { ApiResult } from "@/core/requests/request";
import type { ResourceState } from "@/core/requests/useResource";
import { cosmeticKind } from "@/ui/avatars/cosmetics";
import { useToast } from "@/ui/toasts/useToast";
import { economyApi, economyErrorKey } from "./economyApi";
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
    // React's Strict Mode runs the cleanup and then the effect again on mount; without this line,
    // results would be ignored from then on.
    isGone.current = false;
    return () => {
      isGone.current = true;
    };
  }, []);

  function buy({ items, look, send }: Wanted): void {
    // The `owned` flags may be out of date in these states, and `lasting` relies on them.
    if (shop.refreshing || shop.failed) return;
    // Noted before sending: if 100 were held, 50 after the reload means bought, 100 means not
    // bought.
    const gems = gemsHeld();
    // Items owned before prove nothing about this purchase. A bundle with at least one new lasting
    // item is judged by such items, not by the balance.
    const lasting = items.filter(({ consumable, owned }) => !consumable && !owned);
    void write({
      send,
      // Only the balance tells whether something was bought that can be bought again.
      recall: () => (lasting.length > 0 ? areOwned(lasting) : gemsHeld() < gems) && { receipt: {} },
      receive(result) {
        if (isGone.current) return;
        // Even an ok answer needs a receipt to count as success. The one `recall` returns is an
        // empty object, which is still truthy.
        if (!result.ok || !fieldsOf(result.data).receipt) {
          const messageKey = economyErrorKey(result, "economy.errors.item_unavailable");
          pushToast({ icon: "shop", messageKey, tone: "danger" });
        } else if (look) gotLook(look);
        else pushToast({ icon: "shop", messageKey: "economy.store.bought", tone: "reward" });
      },
    });
  }

  return {
    busy: busy.length > 0 || shop.refreshing,
    buyItem(item, name) {
      const { id, slug } = item;
      buy({
        items: [item],
        look: cosmeticKind(slug) && { id, slug, name },
        send: () => {
          sendFrameEvent(slug, "purchase_intent");
          return economyApi.buyItem(id);
        },
      });
    },
    buyOffer({ id, items }) {
      buy({ items, look: null, send: () => economyApi.buyBundle(id) });
    },
  };
}

/**
 * An item can be sold singly and within bundles, so one owned entry with its id is enough.
 */
function areOwned(items: readonly StoreItem[]): boolean {
  const { items: single = [], offers = [] } = latestShop() ?? {};
  const sold = [...single, ...offers.flatMap((offer) => offer.items)];
  return items.every(({ id }) => sold.some((item) => item.id === id && item.owned));
}

const gemsHeld = () => walletStore.get().wallet?.balances.gem ?? 0;
