import type { GameMode } from "@/catalog/games";
import { paths } from "@/catalog/paths";
import type { BotLevel } from "@/runtime/bots/strategy";

export interface TableChoice {
  /** Total number of seats, including the player's. */
  seats?: number;
  level?: BotLevel;
}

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
      // The path contains the number of bots, not of seats.
      return game.bot(gameId, seats && seats - 1, level);
  }
}
