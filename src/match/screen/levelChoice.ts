import type { BotLevelStart } from "../setup/BotLevelChoice";

/** State of the sheet that starts a new game at another level. */
export interface LevelChoice {
  isOpen: boolean;
  setOpen(open: boolean): void;
  startAnew(start: BotLevelStart): void;
}
