import { useCallback, useMemo } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { getCached, peekCached, type SharedReadOptions } from "@/core/requests/readCache";
import { type ResourceState, useResource } from "@/core/requests/useResource";
import { useSessionToken } from "@/core/session/useSession";
import { economyApi } from "./economyApi";
import {
  type InventoryView,
  readInventory,
  readStoreCatalog,
  type StoreCatalog,
} from "./shopRecords";

const SHOP_PATH = "/store";
const readShop = (options: SharedReadOptions) => getCached(SHOP_PATH, options);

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

/** What was read last, on whichever screen. */
export function latestShop(): StoreCatalog | null {
  const answer = peekCached(SHOP_PATH);
  return answer === null ? null : readStoreCatalog(answer);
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
