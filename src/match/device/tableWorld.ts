import { botLoaders, deviceLoaders, type LoaderTable } from "@/catalog/loaders";
import { type Clock, systemClock } from "@/core/clock";
import type { CheckpointStorage } from "@/device/checkpoints/progressStorage";
import { exclusiveDeviceStorage } from "@/device/deviceStorage";
import { pageLocks } from "@/device/tabLock";
import type { BotEntry } from "@/runtime/bots/entry";
import { newRandomState, type RandomState } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import { mountGameModule } from "../loader/mountGameModule";

/** What a table on this device touches outside itself; tests hand in their own. */
export interface TableWorld {
  clock: Clock;
  storage: CheckpointStorage;
  /** Null where the browser cannot hold a table for one tab. */
  locks: Pick<LockManager, "request"> | null;
  newRandomState(): RandomState;
  rules: LoaderTable<GameRules>;
  bots: LoaderTable<BotEntry>;
  mount: typeof mountGameModule;
}

export function pageWorld(): TableWorld {
  return {
    clock: systemClock,
    storage: exclusiveDeviceStorage(),
    locks: pageLocks(),
    newRandomState,
    rules: deviceLoaders,
    bots: botLoaders,
    mount: mountGameModule,
  };
}
