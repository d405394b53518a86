import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";

/** Names the foul and the player, worded for the viewer. */
export const foulBy = (table: BaseGameModule, shooter: PlayerId, what: string) =>
  table.text("ui.foul", { ...table.about(shooter), what });
