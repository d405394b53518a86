import {
  ASSET_PREFIX,
  type Build,
  cacheOf,
  cachesOf,
  lookUp,
  MANIFEST,
  START_PAGE,
  store,
  type World,
} from "./site";

/** The list of a build's files, written by `scripts/offlineFiles.ts`. */
export interface Pack {
  build: string;
  /** The files that start the application. The page comes first. */
  shell: string[];
  /** Files for playing alone, by game id. */
  games: Record<string, string[]>;
  /** Files for tables with bots, by game id. */
  bots: Record<string, string[]>;
  /** Files with stable names that don't belong to a game. */
  extras: string[];
  /** Other files of a game, by game id. */
  downloads: Record<string, string[]>;
  /** SHA-256 digests of the files with stable names. */
  revisions: Record<string, string>;
  /** Only set in the stored copy, after a complete installation. */
  installed?: true;
}

/** Another build whose installation was completed. */
export interface EarlierBuild extends Build {
  pack: Pack;
}

const CLIENTS = "tarnivo-client-builds";
const CLIENT_PATH = "/__tarnivo_client__/";

/**
 * Complete builds by token. They can be cached, because they don't change until their caches are
 * deleted.
 */
const found = new WeakMap<World, Map<string, Promise<EarlierBuild | null>>>();

/** Newest first. */
export async function previousBuilds(world: World): Promise<EarlierBuild[]> {
  const names = (await world.caches.keys()).filter((name) => name.startsWith(ASSET_PREFIX));
  const builds = await Promise.all(
    names.reverse().map((name) => earlierBuild(world, name.slice(ASSET_PREFIX.length))),
  );
  return builds.filter((build) => build !== null);
}

/** Returns null if the build isn't completely installed here. */
export async function earlierBuild(world: World, build: unknown): Promise<EarlierBuild | null> {
  if (typeof build !== "string" || build === world.build) return null;
  const builds = found.get(world) ?? new Map<string, Promise<EarlierBuild | null>>();
  found.set(world, builds);
  if (!(await world.caches.has(cachesOf(build).assets))) {
    builds.delete(build);
    return null;
  }
  const reading = builds.get(build) ?? readInstalled(world, build);
  builds.set(build, reading);
  const read = await reading;
  if (!read) builds.delete(build);
  return read;
}

async function readInstalled(world: World, build: string): Promise<EarlierBuild | null> {
  const caches = cachesOf(build);
  try {
    const pack: Pack | undefined = await (await lookUp(world, caches.assets, MANIFEST))?.json();
    if (pack?.installed !== true || pack.build !== build || !pack.shell.includes(START_PAGE))
      return null;
    return (await allStored(world, caches, pack.shell)) ? { ...caches, pack } : null;
  } catch {
    return null;
  }
}

/** Returns false for an empty list. */
async function allStored(
  world: World,
  build: Build,
  files: readonly string[] = [],
): Promise<boolean> {
  const found = await Promise.all(files.map((file) => lookUp(world, cacheOf(build, file), file)));
  return found.length > 0 && found.every(Boolean);
}

/** Stores which build a tab runs, if that build's files are still available. */
export async function rememberTab(world: World, tab: string, build: unknown): Promise<void> {
  if (typeof build !== "string" || !(await world.openTabs()).includes(tab)) return;
  if (build === world.build || (await earlierBuild(world, build))) {
    await store(world, CLIENTS, CLIENT_PATH + encodeURIComponent(tab), new Response(build));
  }
}

export async function buildOfTab(world: World, tab: string): Promise<string | undefined> {
  return (await lookUp(world, CLIENTS, CLIENT_PATH + encodeURIComponent(tab)))?.text();
}

/**
 * Deletes the caches of old builds. Keeps this build, the newest complete one before it, and those
 * that open tabs use.
 */
export async function removeOldBuilds(world: World): Promise<void> {
  const earlier = await previousBuilds(world);
  const running = new Set([world.build, earlier[0]?.build, ...(await buildsOfOpenTabs(world))]);
  const kept = [cachesOf(world.build), ...earlier].filter(({ build }) => running.has(build));
  const names = kept.flatMap(({ shell, assets }) => [shell, assets]);
  for (const name of await world.caches.keys()) {
    if (/^tarnivo-(shell|assets)-/.test(name) && !names.includes(name)) {
      await world.caches.delete(name);
    }
  }
}

async function buildsOfOpenTabs(world: World): Promise<string[]> {
  const tabs = await world.openTabs();
  const clients = await world.caches.open(CLIENTS);
  const builds: string[] = [];
  for (const entry of await clients.keys()) {
    const tab = decodeURIComponent(new URL(entry.url).pathname.slice(CLIENT_PATH.length));
    if (tabs.includes(tab)) builds.push((await buildOfTab(world, tab)) ?? "");
    else await clients.delete(entry);
  }
  return builds;
}
