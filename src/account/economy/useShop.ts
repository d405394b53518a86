/*
 * Provides the shop's catalog and the player's items as validated records. Both hooks fetch
 * through `useResource`, tied to the current session and skipped while offline, and convert the
 * raw answer in `useRecords`. The shop is cached under one path, so `latestShop` can read the last
 * answer synchronously and outside a component.
 */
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

export function useShop(): ResourceState<StoreCatalog> {
  const shop = useResource(readShop, {
    failOnRefreshError: true,
    owner: useSessionToken(),
    skip: useOffline(),
    cachePath: SHOP_PATH,
  });
  return useRecords(shop, readStoreCatalog);
}

/** The shop as last loaded on any screen. */
export function latestShop(): StoreCatalog | null {
  const answer = peekCached(SHOP_PATH);
  return answer === null ? null : readStoreCatalog(answer);
}

/** The player's items, of one game or all. */
export function useInventory(gameId?: string | null): ResourceState<InventoryView> {
  // The function's identity changes only with `gameId`, so a render for another reason passes the
  // same read to `useResource`.
  const read = useCallback(() => economyApi.inventory(gameId), [gameId]);
  const inventory = useResource(read, {
    failOnRefreshError: true,
    owner: useSessionToken(),
    skip: useOffline(),
  });
  return useRecords(inventory, readInventory);
}

/** The same resource with validated data. */
function useRecords<T>(
  resource: ResourceState<unknown>,
  read: (data: unknown) => T,
): ResourceState<T> {
  const { data } = resource;
  // The readers are module-level functions, so the records are rebuilt only when `data` changes.
  // Null stays null, so missing data isn't mistaken for an empty record.
  return { ...resource, data: useMemo(() => (data === null ? null : read(data)), [data, read]) };
}
