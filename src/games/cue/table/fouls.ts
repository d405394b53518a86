import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";

/** What was foul, and whose foul it was for whoever reads it. */
export const foulBy = (table: BaseGameModule, shooter: PlayerId, what: string) =>
  table.text("ui.foul", { ...table.about(shooter), what });
