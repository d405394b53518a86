import type { BotLevelStart } from "../setup/BotLevelChoice";

/** A sheet in which the player begins anew, against a weaker or a stronger bot. */
export interface LevelChoice {
  isOpen: boolean;
  setOpen(open: boolean): void;
  startAnew(start: BotLevelStart): void;
}
