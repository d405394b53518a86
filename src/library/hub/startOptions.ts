import type { BotLevelStart } from "@/match/setup/BotLevelChoice";
import { rememberBotLevel } from "@/match/setup/botLevel";
import type { SavedPosition } from "@/match/setup/savedPosition";
import type { TableChoice } from "./modePath";

/** What a new table is started with. */
export interface StartOptions extends TableChoice {
  /** The saved game that the new one takes the place of. */
  startOver?: SavedPosition;
}

/** What a choice of bots means for the table; a level chosen anew is offered first next time. */
export function startOptionsOf(gameId: string, choice: BotLevelStart): StartOptions {
  if (choice.kind === "continue") return { seats: choice.seats };
  const { seats, level, startOver } = choice;
  rememberBotLevel(gameId, level);
  return { seats, level, startOver };
}
