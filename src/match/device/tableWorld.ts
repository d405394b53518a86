import type { CheckpointStorage } from "@/device/checkpoints/progressStorage";
import { exclusiveDeviceStorage } from "@/device/deviceStorage";
import { pageLocks } from "@/device/tabLock";
import { mountGameModule } from "../loader/mountGameModule";

/** The browser features that a table uses; tests replace them. */
export interface TableWorld {
  storage: CheckpointStorage;
  /** Null if the browser has no locks between tabs. */
  locks: Pick<LockManager, "request"> | null;
  mount: typeof mountGameModule;
}

export const pageWorld = (): TableWorld => ({
  storage: exclusiveDeviceStorage(),
  locks: pageLocks(),
  mount: mountGameModule,
});
