import type { CatalogEntry, GameMode } from "./games";
import {
  botLoaders,
  deviceLoaders,
  gameLoaders,
  isFetched,
  type LoaderTable,
  soloLoaders,
} from "./loaders";

/** The modules that each mode needs. */
const MODULES: Readonly<Record<GameMode, readonly LoaderTable<unknown>[]>> = {
  quick: [gameLoaders],
  room: [gameLoaders],
  bot: [gameLoaders, deviceLoaders, botLoaders],
  local: [gameLoaders, deviceLoaders],
  solo: [soloLoaders],
};

/** False for games that aren't finished in this build. */
export function isBuilt({ id, modes }: Pick<CatalogEntry, "id" | "modes">, mode: GameMode) {
  return modes.includes(mode) && MODULES[mode].every((loaders) => Object.hasOwn(loaders, id));
}

/** True if no mode of the game is finished. Such a game is listed, but can't be played. */
export function isComing(game: Pick<CatalogEntry, "id" | "modes">): boolean {
  return !game.modes.some((mode) => isBuilt(game, mode));
}

/**
 * True if this page has loaded all modules for the mode, so that a table opens without a network.
 */
export function isModeLoaded(gameId: string, mode: GameMode): boolean {
  return MODULES[mode].every((loaders) => isFetched(loaders[gameId]));
}
