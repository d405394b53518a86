import type { CatalogEntry, GameMode } from "./games";
import {
  botLoaders,
  deviceLoaders,
  gameLoaders,
  isFetched,
  type LoaderTable,
  soloLoaders,
} from "./loaders";

/** What a table of each kind is made of. */
const MODULES: Readonly<Record<GameMode, readonly LoaderTable<unknown>[]>> = {
  quick: [gameLoaders],
  room: [gameLoaders],
  bot: [gameLoaders, deviceLoaders, botLoaders],
  local: [gameLoaders, deviceLoaders],
  solo: [soloLoaders],
};

/** Whether this build can open a table of this kind: a game that is still being made cannot. */
export function isBuilt({ id, modes }: Pick<CatalogEntry, "id" | "modes">, mode: GameMode) {
  return modes.includes(mode) && MODULES[mode].every((loaders) => Object.hasOwn(loaders, id));
}

/** Whether the game is still being made: it can be seen, but nothing of it can be played. */
export function isComing(game: Pick<CatalogEntry, "id" | "modes">): boolean {
  return !game.modes.some((mode) => isBuilt(game, mode));
}

/** Whether a table of this kind opens without a network, as this page holds all that it is made of. */
export function isAtHand(gameId: string, mode: GameMode): boolean {
  return MODULES[mode].every((loaders) => isFetched(loaders[gameId]));
}
