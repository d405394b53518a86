import { useLayoutEffect } from "react";
import { createStore } from "@/core/store";
import { holdUpdate } from "@/core/update/updateHolds";
import { useStore } from "@/core/useStore";

/** How many screens hold an online table, and how many of these an update must not interrupt. */
const holders = createStore({ seated: 0, blocking: 0 });

/**
 * Tells the application, while `active`, that the player sits at an online table. With `blocksUpdate` no
 * update reloads the page: the result would be gone before anybody has seen it.
 */
export function useOnlineTableLock(active: boolean, blocksUpdate = false): void {
  // In the same commit in which the ended match lets go of the page.
  useLayoutEffect(() => (active ? holdTable(blocksUpdate) : undefined), [active, blocksUpdate]);
}

export function useOnlineTableSeated(): boolean {
  return useStore(holders, ({ seated }) => seated > 0);
}

export function useUpdateBlockingTable(): boolean {
  return useStore(holders, ({ blocking }) => blocking > 0);
}

/** Answers how to let go; only the first call counts. */
export function holdTable(blocksUpdate: boolean): () => void {
  const change = (by: 1 | -1) => {
    const { seated, blocking } = holders.get();
    holders.set({ seated: seated + by, blocking: blocking + (blocksUpdate ? by : 0) });
  };
  change(1);
  const release = blocksUpdate ? holdUpdate() : null;
  let held = true;
  return () => {
    if (held) change(-1);
    held = false;
    release?.();
  };
}
