import { useCallback } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { getCached } from "@/core/requests/readCache";
import type { ApiResult } from "@/core/requests/request";
import { useRecoveredRead } from "@/core/requests/useRecoveredRead";
import { type ResourceState, useResource } from "@/core/requests/useResource";
import { useSessionToken } from "@/core/session/useSession";
import { useStore } from "@/core/useStore";
import { economyApi } from "./economyApi";
import { loadWallet, type WalletState, walletStore } from "./wallet";

/** The player's balances, read when a screen that shows them opens or another player signs in. */
export function useWallet(): WalletState & { reload(): void } {
  const state = useStore(walletStore);
  useRecoveredRead(readSharedWallet);
  return { ...state, reload: reloadWallet };
}

const SHOP_PATH = "/store";
const readShop = () => getCached<never>(SHOP_PATH);

/** What the shop offers. */
export function useShop<Shop>(): ResourceState<Shop> {
  return useResource<Shop>(readShop, {
    failOnRefreshError: true,
    owner: useSessionToken(),
    skip: useOffline(),
    cachePath: SHOP_PATH,
  });
}

/** What the player owns: of one game, or everything. */
export function useInventory<Inventory>(gameId?: string | null): ResourceState<Inventory> {
  const read = useCallback(
    () => economyApi.inventory(gameId) as Promise<ApiResult<Inventory>>,
    [gameId],
  );
  return useResource(read, {
    failOnRefreshError: true,
    owner: useSessionToken(),
    skip: useOffline(),
  });
}

const readSharedWallet = () => loadWallet({ share: true });
const reloadWallet = () => void loadWallet();
