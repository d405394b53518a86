import gameFiles from "virtual:game-files";
import { type Loader, retryingLoader } from "@/core/defer/lazyLoad";
import type { BotEntry } from "@/runtime/bots/entry";
import type { GamePackage } from "@/runtime/contract";
import type { GameRules } from "@/runtime/rules/gameRules";
import type { SoloGame } from "@/runtime/solo/soloGame";
import { GAME_IDS } from "./games";

/** Loaders of one kind of module, by game id. Games without the module have no entry. */
export type LoaderTable<Content> = Readonly<Record<string, Loader<{ default: Content }>>>;

/* A game offers a module by having the file, so a new game needs no changes here. */

const tables = async () => (await import("./gameModules")).gameModules;
const bots = async () => (await import("./botModules")).botModules;
const solos = async () => (await import("./soloModules")).soloModules;

/** The table and its texts, for all modes. */
export const gameLoaders = loadersOf<GamePackage>("package", tables);

export const botLoaders = loadersOf<BotEntry>("bot", bots);

/** The rules, for tables on this device. */
export const deviceLoaders = loadersOf<GameRules>("rules", tables);

export const soloLoaders = loadersOf<SoloGame>("solo", solos);

/** Creates a small board in the element, on which the player can try the game's idea. */
export type Practice = (element: HTMLElement, language: "fa" | "en") => void;

/** The practice board of a game's lesson. Not all games have one. */
export const practiceLoaders = loadersOf<Practice>("practice", solos);

/** True if the module has been loaded in this page, so that it works without a network. */
export function isFetched(load: Loader<unknown> | undefined): boolean {
  return load !== undefined && fetched.has(load);
}

const fetched = new Set<Loader<unknown>>();

function remembering<Module>(load: Loader<Module>): Loader<Module> {
  const remembered = async () => {
    const module = await load();
    fetched.add(remembered);
    return module;
  };
  return remembered;
}

function loadersOf<Content>(
  file: keyof typeof gameFiles,
  list: Loader<Record<string, Loader<unknown>>>,
): LoaderTable<Content> {
  const loaderOf = (id: string) => async () =>
    (await list())[`../games/${id}/${file}.ts`]!() as Promise<{ default: Content }>;
  const ids = GAME_IDS.filter((id) => gameFiles[file].includes(id));
  return Object.fromEntries(ids.map((id) => [id, remembering(retryingLoader(loaderOf(id)))]));
}
