import { useCallback, useMemo } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { getCached } from "@/core/requests/readCache";
import { useRecoveredRead } from "@/core/requests/useRecoveredRead";
import { type ResourceState, useResource } from "@/core/requests/useResource";
import { useSessionToken } from "@/core/session/useSession";
import { useStore } from "@/core/useStore";
import { economyApi } from "./economyApi";
import {
  type InventoryView,
  readInventory,
  readStoreCatalog,
  type StoreCatalog,
} from "./shopRecords";
import { loadWallet, type WalletState, walletStore } from "./wallet";

/** The player's balances, read when a screen that shows them opens or another player signs in. */
export function useWallet(): WalletState & { reload(): void } {
  const state = useStore(walletStore);
  useRecoveredRead(readSharedWallet);
  return { ...state, reload: reloadWallet };
}

const SHOP_PATH = "/store";
const readShop = () => getCached(SHOP_PATH);

/** What the shop offers. */
export function useShop(): ResourceState<StoreCatalog> {
  const shop = useResource(readShop, {
    failOnRefreshError: true,
    owner: useSessionToken(),
    skip: useOffline(),
    cachePath: SHOP_PATH,
  });
  return useRecords(shop, readStoreCatalog);
}

/** What the player owns: of one game, or everything. */
export function useInventory(gameId?: string | null): ResourceState<InventoryView> {
  const read = useCallback(() => economyApi.inventory(gameId), [gameId]);
  const inventory = useResource(read, {
    failOnRefreshError: true,
    owner: useSessionToken(),
    skip: useOffline(),
  });
  return useRecords(inventory, readInventory);
}

/** The same resource, with its data read into records. */
function useRecords<T>(
  resource: ResourceState<unknown>,
  read: (data: unknown) => T,
): ResourceState<T> {
  const { data } = resource;
  return { ...resource, data: useMemo(() => (data === null ? null : read(data)), [data, read]) };
}

const readSharedWallet = () => loadWallet({ share: true });
const reloadWallet = () => void loadWallet();
