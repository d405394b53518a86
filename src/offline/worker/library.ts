import {
  type EarlierBuild,
  earlierBuild,
  type Pack,
  previousBuilds,
  removeOldBuilds,
} from "./builds";
import {
  type Build,
  cacheOf,
  cachesOf,
  EXTRAS,
  isFile,
  isPage,
  isPageOf,
  lookUp,
  MANIFEST,
  matchesRevision,
  store,
  type World,
} from "./site";
import type { Transfers } from "./transfers";

/** Stores the files of this build: those of the application and those of all games. */
export interface Library {
  /** Returns the list of this build's files, or null if it isn't available. */
  readPack(mayDownload: boolean): Promise<Pack | null>;
  /**
   * Stores the files that start the application, and those of all games that could be played
   * offline before.
   */
  install(): Promise<void>;
  /** Continues the download of all games for a few seconds. Rejects if no file could be stored. */
  downloadRound(): Promise<{ ready: boolean; remaining: number; total: number }>;
  /**
   * Resolves to whether a game can be played offline. With `mayDownload`, it downloads missing
   * files first.
   */
  prepare(mode: Mode, gameId: string, build: unknown, mayDownload: boolean): Promise<boolean>;
  /** Like `prepare` for all games, but never downloads. */
  check(build: unknown): Promise<Record<"solo" | "bot", Record<string, boolean>>>;
}

export type Mode = "games" | "bots";

const BATCH = 4;
const COPY_BATCH = 8;
const ROUND_MS = 5000;
/** A round gives up after this many files if none could be stored. */
const MAX_FAILURES = 16;

/** A file, and the game whose folder it may be in. */
type Declared = readonly [file: string, gameId?: string];

export function createLibrary(world: World, { download, downloadStable }: Transfers): Library {
  const own = cachesOf(world.build);
  const preparations = new Map<string, Promise<void>>();
  const failed = new Set<string>();
  let pack: Pack | null = null;
  let packDownload: Promise<Pack | null> | null = null;
  let round: ReturnType<Library["downloadRound"]> | null = null;

  async function readPack(mayDownload: boolean): Promise<Pack | null> {
    pack ??= await readOwnPack(await lookUp(world, own.assets, MANIFEST));
    if (pack || !mayDownload) return pack;
    packDownload ??= downloadPack().finally(() => {
      packDownload = null;
    });
    return packDownload;
  }

  async function readOwnPack(response: Response | undefined): Promise<Pack | null> {
    if (!response?.ok) return null;
    const read: Pack | null = await response.json().catch(() => null);
    return read?.build === world.build ? read : null;
  }

  async function downloadPack(): Promise<Pack | null> {
    const response = await download(MANIFEST);
    const read = await readOwnPack(response.clone());
    if (read) await store(world, own.assets, MANIFEST, response);
    pack ??= read;
    return pack;
  }

  /** Stores the files in small batches. Rejects if one of them isn't available. */
  async function storeAll(files: readonly Declared[], mayDownload: boolean, from: EarlierBuild[]) {
    if (files.length === 0) throw new Error("Offline files not declared");
    for (const [file, gameId] of files) checkFile(world, file, gameId);
    for (let at = 0; at < files.length; at += BATCH) {
      const batch = files.slice(at, at + BATCH);
      await Promise.all(batch.map(([file]) => storeFile(file, mayDownload, from)));
    }
  }

  async function storeFile(file: string, mayDownload: boolean, from: EarlierBuild[]) {
    const revision = pack?.revisions[file];
    const stored = await lookUp(world, cacheOf(own, file), file);
    if (stored && (!revision || (await matchesRevision(stored, revision)))) return;
    if (!mayDownload) throw new Error("Offline file not cached");
    let preparation = preparations.get(file);
    if (!preparation) {
      preparation = fetchFile(file, revision, from).finally(() => preparations.delete(file));
      preparations.set(file, preparation);
    }
    await preparation;
  }

  async function fetchFile(file: string, revision: string | undefined, from: EarlierBuild[]) {
    if (!isPage(file) && (await copyFrom(from, file, revision))) return;
    const stable = !isPage(file) && !file.startsWith("/assets/");
    const response = await (stable ? downloadStable(file, revision) : download(file));
    const whole = isPage(file) ? await isPageOf(world.build, response) : isFile(response);
    if (!whole) throw new Error("Offline file unavailable");
    if (revision && !(await matchesRevision(response, revision))) {
      throw new Error("Offline file revision mismatch");
    }
    await store(world, cacheOf(own, file), file, response);
  }

  /** Copies the file from an earlier build if its content is the same. */
  async function copyFrom(from: EarlierBuild[], file: string, revision: string | undefined) {
    for (const { assets } of from) {
      const held = await lookUp(world, assets, file);
      if (!held || !isFile(held)) continue;
      const same = revision ? await matchesRevision(held, revision) : file.startsWith("/assets/");
      if (!same) continue;
      await store(world, own.assets, file, held);
      return true;
    }
    return false;
  }

  async function downloadRound() {
    const read = await readPack(true);
    if (!read) throw new Error("Offline manifest unavailable");
    const declared = declaredFiles(world, read);
    const missing = await missingOf(declared);
    const queue = [
      ...missing.filter(([file]) => !failed.has(file)),
      ...missing.filter(([file]) => failed.has(file)),
    ];
    const from = queue.length > 0 ? await previousBuilds(world) : [];
    const start = world.now();
    let fault: unknown = new Error("Offline batch unavailable");
    let stored = 0;
    for (let at = 0; at < queue.length; at += BATCH) {
      if (stored > 0 ? world.now() - start >= ROUND_MS : at >= MAX_FAILURES) break;
      await Promise.all(
        queue.slice(at, at + BATCH).map(async (each) => {
          try {
            await storeAll([each], true, from);
            failed.delete(each[0]);
            stored += 1;
          } catch (error) {
            failed.add(each[0]);
            if (isStorageFull(error)) fault = error;
          }
        }),
      );
    }
    if (queue.length > 0 && stored === 0) throw fault;
    const remaining = queue.length - stored;
    return { ready: remaining === 0, remaining, total: declared.length };
  }

  async function missingOf(declared: readonly Declared[]): Promise<Declared[]> {
    const isStored = await storedIn(world, own);
    return declared.filter(([file]) => !isStored(file));
  }

  /** Returns the build of a page with its list of files, or null if it isn't stored any more. */
  async function storedBuild(build: unknown): Promise<EarlierBuild | null> {
    if (build !== world.build) return earlierBuild(world, build);
    const read = await readPack(false);
    return read && { ...own, pack: read };
  }

  async function install(): Promise<void> {
    const read = await readPack(true);
    if (!read) throw new Error("Offline shell manifest unavailable");
    const from = await previousBuilds(world);
    const playable = await playableBefore(world, from, read);
    await storeAll(withoutDuplicates([...withoutGame(read.shell), ...playable]), true, from);
    await Promise.allSettled(EXTRAS.map((file) => storeAll([[file]], true, from)));
    // Stored before the optional files, which may fill the storage.
    const receipt = JSON.stringify({ ...read, installed: true });
    const headers = { "content-type": "application/json" };
    await store(world, own.assets, MANIFEST, new Response(receipt, { headers }));
    await carryOver(read, from);
  }

  return {
    readPack,

    async install() {
      try {
        await install();
      } catch (error) {
        if (!isStorageFull(error)) throw error;
        // Builds that no tab needs any more may take up the space.
        await removeOldBuilds(world);
        await install();
      }
    },

    downloadRound() {
      round ??= downloadRound().finally(() => {
        round = null;
      });
      return round;
    },

    async prepare(mode, gameId, build, mayDownload) {
      if (build !== world.build) {
        // The site has another build now, so missing files of this one can't be downloaded.
        const held = await storedBuild(build);
        return createReadyCheck(world, held)(held?.pack[mode][gameId] ?? [], gameId);
      }
      const files = (await readPack(mayDownload))?.[mode][gameId] ?? [];
      const from = mayDownload ? await previousBuilds(world) : [];
      await storeAll(ofGame(files, gameId), mayDownload, from);
      return true;
    },

    async check(build) {
      const held = await storedBuild(build);
      const ready = createReadyCheck(world, held);
      const answer = async (packs: Record<string, string[]> = {}) => {
        const answers: Record<string, boolean> = {};
        for (const [gameId, files] of Object.entries(packs)) {
          answers[gameId] = await ready(files, gameId);
        }
        return answers;
      };
      return { solo: await answer(held?.pack.games), bot: await answer(held?.pack.bots) };
    },
  };

  /** Copies all other files that haven't changed. The rest is downloaded in rounds. */
  async function carryOver(read: Pack, from: EarlierBuild[]): Promise<void> {
    if (from.length === 0) return;
    try {
      const missing = (await missingOf(declaredFiles(world, read))).filter(
        ([file]) => !isPage(file),
      );
      for (let at = 0; at < missing.length; at += COPY_BATCH) {
        const batch = missing.slice(at, at + COPY_BATCH);
        await Promise.allSettled(batch.map(([file]) => copyFrom(from, file, read.revisions[file])));
      }
    } catch {
      // Ignored, because the next round has the same error and reports it.
    }
  }
}

export const isStorageFull = (error: unknown): boolean =>
  (error as Partial<Error> | null)?.name === "QuotaExceededError";

const withoutGame = (files: readonly string[]): Declared[] => files.map((file) => [file]);
const ofGame = (files: readonly string[], gameId: string): Declared[] =>
  files.map((file) => [file, gameId]);

/**
 * Removes duplicates, because games share most of their files. Keeps the first position of each.
 */
function withoutDuplicates(files: readonly Declared[]): Declared[] {
  return [...new Map(files.map(([file, gameId]) => [file, gameId] as const))];
}

/**
 * Reads all keys of the build's caches at once, because looking up thousands of files is slow on
 * phones.
 */
async function storedIn(world: World, build: Build): Promise<(file: string) => boolean> {
  const caches = await Promise.all(
    [build.shell, build.assets].map((name) => world.caches.open(name)),
  );
  const entries = (await Promise.all(caches.map((cache) => cache.keys()))).flat();
  const stored = new Set(entries.map(({ url }) => url));
  return (file) => stored.has(new URL(file, world.origin).href);
}

/** Returns this build's files for the games that could be played offline with an earlier build. */
async function playableBefore(world: World, from: EarlierBuild[], read: Pack): Promise<Declared[]> {
  const builds = await Promise.all(
    from.map(async (build) => ({ pack: build.pack, isStored: await storedIn(world, build) })),
  );
  const wasPlayable = (mode: Mode, gameId: string) =>
    builds.some(({ pack, isStored }) => {
      const files = pack[mode]?.[gameId] ?? [];
      return files.length > 0 && files.every(isStored);
    });
  return (["games", "bots"] as const).flatMap((mode) =>
    Object.entries(read[mode])
      .filter(([gameId]) => wasPlayable(mode, gameId))
      .flatMap(([gameId, files]) => ofGame(files, gameId)),
  );
}

/**
 * Returns a function that checks whether all files of a list are stored with the right content.
 * Each file is checked only once.
 */
function createReadyCheck(world: World, held: EarlierBuild | null) {
  const known = new Map<string, Promise<boolean>>();
  const isReady = async (build: Build & { pack: Pack }, file: string) => {
    const stored = await lookUp(world, cacheOf(build, file), file);
    const revision = build.pack.revisions[file];
    return !!stored?.ok && (!revision || (await matchesRevision(stored, revision)));
  };
  return async (files: readonly string[], gameId: string): Promise<boolean> => {
    if (!held || files.length === 0) return false;
    try {
      for (const file of files) {
        checkFile(world, file, gameId);
        if (!known.has(file)) known.set(file, isReady(held, file));
      }
      return (await Promise.all(files.map((file) => known.get(file)))).every(Boolean);
    } catch {
      return false;
    }
  };
}

/** All files of a build without duplicates, the most important ones first. */
function declaredFiles(world: World, pack: Pack): Declared[] {
  const games = [pack.games, pack.bots, pack.downloads].map((packs) =>
    Object.entries(packs).flatMap(([gameId, files]) => ofGame(files, gameId)),
  );
  const [alone, bots, downloads] = games as [Declared[], Declared[], Declared[]];
  const all = [
    ...withoutGame(pack.shell),
    ...alone,
    ...bots,
    ...withoutGame(pack.extras),
    ...downloads,
  ];
  for (const [file, gameId] of all) checkFile(world, file, gameId);
  return withoutDuplicates(all);
}

const SHARED_FOLDERS = /^\/(stickers|brand|icons)\//;

/** Allows only the build's own files, so that responses with data of players are never stored. */
function checkFile({ origin }: World, file: string, gameId?: string): void {
  const owned =
    isPage(file) ||
    file.startsWith("/assets/") ||
    (gameId === undefined
      ? SHARED_FOLDERS.test(file) || EXTRAS.includes(file)
      : /^[a-z0-9]+$/.test(gameId) && file.startsWith(`/game-assets/${gameId}/`));
  if (!owned) throw new Error("Invalid offline file");
  if (new URL(file, origin).href !== origin + file) throw new Error("Noncanonical offline file");
}
