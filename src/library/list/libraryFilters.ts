import type { GameCategory } from "@/catalog/games";
import { createStore, patchStore } from "@/core/store";
import { useStore } from "@/core/useStore";

/** `local`: one shared device. `room`: one device each. */
export type GroupDevices = "any" | "local" | "room";

export type LibraryOrder = "recommended" | "recent" | "name";

export interface LibraryFilters {
  /** 0 for any number. */
  players: number;
  devices: GroupDevices;
  category: GameCategory | "all";
  query: string;
  pinnedOnly: boolean;
  order: LibraryOrder;
}

export const NO_FILTERS: LibraryFilters = {
  players: 0,
  devices: "any",
  category: "all",
  query: "",
  pinnedOnly: false,
  order: "recommended",
};

const filters = createStore(NO_FILTERS);

/** The filters, shared by all lists of games until the page is closed. */
export function useLibraryFilters(): LibraryFilters {
  return useStore(filters);
}

export function setLibraryFilters(change: Partial<LibraryFilters>): void {
  patchStore(filters, change);
}
