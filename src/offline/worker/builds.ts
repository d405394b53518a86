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

/** What a build publishes of its files: see `scripts/offlineFiles.ts`. */
export interface Pack {
  build: string;
  /** What starts the application, its page first. */
  shell: string[];
  /** Game id → all files of the game played alone. */
  games: Record<string, string[]>;
  /** Game id → all files of a table with bots. */
  bots: Record<string, string[]>;
  /** Stable files outside any game. */
  extras: string[];
  /** Game id → what else there is of the game. */
  downloads: Record<string, string[]>;
  /** Stable file → SHA-256 of its content. */
  revisions: Record<string, string>;
  /** Only in the copy that ends an installation. */
  installed?: true;
}

/** A build that was installed completely before this one. */
export interface EarlierBuild extends Build {
  pack: Pack;
}

const CLIENTS = "tarnivo-client-builds";
const CLIENT_PATH = "/__tarnivo_client__/";

/** What each worker has found complete. Nothing of such a build changes until its cache is deleted. */
const found = new WeakMap<World, Map<string, Promise<EarlierBuild | null>>>();

/** The earlier complete builds, the newest first. */
export async function previousBuilds(world: World): Promise<EarlierBuild[]> {
  const names = (await world.caches.keys()).filter((name) => name.startsWith(ASSET_PREFIX));
  const builds = await Promise.all(
    names.reverse().map((name) => earlierBuild(world, name.slice(ASSET_PREFIX.length))),
  );
  return builds.filter((build) => build !== null);
}

/** The earlier complete build of this token; null when there is none here. */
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

/** Whether a build holds all of these files; false for an empty list. */
async function allStored(
  world: World,
  build: Build,
  files: readonly string[] = [],
): Promise<boolean> {
  const found = await Promise.all(files.map((file) => lookUp(world, cacheOf(build, file), file)));
  return found.length > 0 && found.every(Boolean);
}

/** Notes which build a tab runs, when it is one whose files are still here. */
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
 * Removes the caches of builds that nobody needs: all but this one, the newest complete one before
 * it, and those that open tabs still run.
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
