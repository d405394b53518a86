import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";

/** The player whose own device this is; on a shared one nobody. */
export function isOwn({ host }: Pick<BaseGameModule, "host">, player: PlayerId): boolean {
  return host?.match.spectating !== true && host?.match.myPlayerId === player;
}
