import { type CheckpointStorage, progressStorage } from "./checkpoints/progressStorage";
import { pageLocks } from "./tabLock";

/** The saves, writable only where a table can be held by one tab alone. */
export function exclusiveDeviceStorage(hasLocks = pageLocks() !== null): CheckpointStorage {
  if (hasLocks) return progressStorage;
  return {
    ...progressStorage,
    setItem() {
      throw new Error("Exclusive device storage unavailable");
    },
  };
}
