import { type CheckpointStorage, progressStorage } from "./checkpoints/progressStorage";
import { pageLocks } from "./tabLock";

/**
 * Read-only in browsers without locks, because there two tabs could overwrite each other's saves.
 */
export function exclusiveDeviceStorage(hasLocks = pageLocks() !== null): CheckpointStorage {
  if (hasLocks) return progressStorage;
  return {
    ...progressStorage,
    setItem() {
      throw new Error("Exclusive device storage unavailable");
    },
  };
}
