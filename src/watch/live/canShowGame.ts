import { isBuilt } from "@/catalog/builtModes";
import { catalogGames } from "@/catalog/games";

/** Whether this build has the table of a game: the server may be ahead of it. */
export function canShowGame(gameId: string): boolean {
  const game = catalogGames.get(gameId);
  return game !== undefined && isBuilt(game, "quick");
}
