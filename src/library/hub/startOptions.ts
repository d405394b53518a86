import type { BotLevelStart } from "@/match/setup/BotLevelChoice";
import { rememberBotLevel } from "@/match/setup/botLevel";
import type { SavedPosition } from "@/match/setup/savedPosition";
import type { TableChoice } from "./modePath";

export interface StartOptions extends TableChoice {
  /** The saved game that the new one replaces. */
  startOver?: SavedPosition;
}

/** Converts the bot dialog's result. A newly chosen level becomes the default for next time. */
export function startOptionsOf(gameId: string, choice: BotLevelStart): StartOptions {
  if (choice.kind === "continue") return { seats: choice.seats };
  const { seats, level, startOver } = choice;
  rememberBotLevel(gameId, level);
  return { seats, level, startOver };
}
