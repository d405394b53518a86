import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";

/** Whether `player` is the one at this device. Always false on a shared device. */
export function isOwn({ host }: Pick<BaseGameModule, "host">, player: PlayerId): boolean {
  return host?.match.spectating !== true && host?.match.myPlayerId === player;
}
