import type { CheckpointStorage } from "@/device/checkpoints/progressStorage";
import { exclusiveDeviceStorage } from "@/device/deviceStorage";
import { pageLocks } from "@/device/tabLock";
import { mountGameModule } from "../loader/mountGameModule";

/** What every table on this device touches outside itself; tests hand in their own. */
export interface TableWorld {
  storage: CheckpointStorage;
  /** Null where the browser cannot hold a table for one tab. */
  locks: Pick<LockManager, "request"> | null;
  mount: typeof mountGameModule;
}

export const pageWorld = (): TableWorld => ({
  storage: exclusiveDeviceStorage(),
  locks: pageLocks(),
  mount: mountGameModule,
});
