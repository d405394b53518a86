import gameFiles from "virtual:game-files";
import { type Loader, retryingLoader } from "@/core/defer/lazyLoad";
import type { BotEntry } from "@/runtime/bots/entry";
import type { GamePackage } from "@/runtime/contract";
import type { GameRules } from "@/runtime/rules/gameRules";
import type { SoloGame } from "@/runtime/solo/soloGame";
import { GAME_IDS } from "./games";

/** Game id → how to fetch one of its modules. A game without an entry does not offer the mode. */
export type LoaderTable<Content> = Readonly<Record<string, Loader<{ default: Content }>>>;

/* A game offers a module by having the file, so adding a game edits nothing here. */

const tables = async () => (await import("./gameModules")).gameModules;
const bots = async () => (await import("./botModules")).botModules;
const solos = async () => (await import("./soloModules")).soloModules;

/** The table and its texts, for every mode. */
export const gameLoaders = loadersOf<GamePackage>("package", tables);

/** The bot, for tables with bots. */
export const botLoaders = loadersOf<BotEntry>("bot", bots);

/** The rules, for tables that this device referees. */
export const deviceLoaders = loadersOf<GameRules>("rules", tables);

/** The game played alone. */
export const soloLoaders = loadersOf<SoloGame>("solo", solos);

/** Builds a small board into the element, on which a player tries out the idea of the game. */
export type Practice = (element: HTMLElement, language: "fa" | "en") => void;

/** The board in a game's lesson, where it has one. */
export const practiceLoaders = loadersOf<Practice>("practice", solos);

/** Whether this has been fetched in this page; then it opens without a network as well. */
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
