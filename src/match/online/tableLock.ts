import { useLayoutEffect } from "react";
import { createStore } from "@/core/store";
import { holdUpdate } from "@/core/update/updateHolds";
import { useStore } from "@/core/useStore";

/** The number of screens with an online table, and how many of them block updates. */
const holders = createStore({ seated: 0, blocking: 0 });

/**
 * Tells the app that the player is at an online table while `active`. `blocksUpdate` also prevents
 * updates from reloading the page, because the player would lose a result that they haven't seen
 * yet.
 */
export function useOnlineTableLock(active: boolean, blocksUpdate = false): void {
  // A layout effect like `useUpdateHold`, so that updates stay blocked when one hold follows the other.
  useLayoutEffect(() => (active ? holdTable(blocksUpdate) : undefined), [active, blocksUpdate]);
}

export function useOnlineTableSeated(): boolean {
  return useStore(holders, ({ seated }) => seated > 0);
}

export function useUpdateBlockingTable(): boolean {
  return useStore(holders, ({ blocking }) => blocking > 0);
}

/** Returns a function that releases the hold. Calling it again has no effect. */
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
