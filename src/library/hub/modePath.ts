import type { GameMode } from "@/catalog/games";
import { paths } from "@/catalog/paths";
import type { BotLevel } from "@/runtime/bots/strategy";

export interface TableChoice {
  /** The whole table, the player included. */
  seats?: number;
  level?: BotLevel;
}

/** Where a table of this kind opens. */
export function modePath(gameId: string, mode: GameMode, { seats, level }: TableChoice = {}) {
  const { game } = paths;
  switch (mode) {
    case "solo":
      return game.solo(gameId);
    case "quick":
      return game.quick(gameId);
    case "room":
      return game.roomCreate(gameId, seats);
    case "local":
      return game.local(gameId, seats ?? 2);
    case "bot":
      // The path counts the bots, everything else the seats.
      return game.bot(gameId, seats && seats - 1, level);
  }
}
