import { isBuilt } from "@/catalog/builtModes";
import { catalogGames } from "@/catalog/games";

/** Whether this build contains the game; the server can be newer. */
export function canShowGame(gameId: string): boolean {
  const game = catalogGames.get(gameId);
  return game !== undefined && isBuilt(game, "quick");
}
