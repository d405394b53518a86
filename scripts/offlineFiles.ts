import { createHash } from "node:crypto";
import { readdir, readFile, writeFile } from "node:fs/promises";
import { basename, join } from "node:path";
import { tsImport } from "tsx/esm/api";
import { build, type Plugin, type ResolvedConfig, type Rolldown } from "vite";
import { type ArtApi, PICTURES_MODULE } from "../art/plugin.ts";
import type { SoundsApi } from "../sounds/plugin.ts";
import type { Pack } from "../src/offline/worker/builds.ts";
import { createFileGraph, type FileGraph } from "./fileGraph.ts";
import { OLDEST_BROWSERS } from "./oldestBrowsers.ts";

const PLACEHOLDER = "__QEB_BUILD_ID__";
const TIME_PLACEHOLDER = "__QEB_BUILT_AT__";
const WORKER = "src/offline/worker/worker.ts";
const PICTURES = `\0${PICTURES_MODULE}`;

/** Route tables of screens that need the server. Their imports are useless offline. */
const SERVER_SCREENS = /\/src\/app\/routes\/(first|later)Screens\.ts$/;
const OF_GAMES = /\/src\/games\//;
/** Only the Android application imports these, and it has no service worker. */
const OF_ANDROID = /^virtual:texts\/appUpdate\.|\/src\/(?!core\/).*\/native\//;
/**
 * Which dynamic imports to follow for a first screen or table. A game's own code is added with that
 * game.
 */
const isKept = (importer: string, imported: string) =>
  !SERVER_SCREENS.test(importer) &&
  !OF_ANDROID.test(imported) &&
  (OF_GAMES.test(importer) || !OF_GAMES.test(imported));

/** Font files with letters that only occur in names of players. */
const RARE_LETTERS = /-others-[^/]*\.woff2$/;

/**
 * Finishes a build. Derives its id from the content of all files, and writes the service worker
 * (`/sw.js`), the files that each game needs offline (`/solo-packs.json`) and the id of the newest
 * build (`/version.json`). `/android-bundle.json` says which Android application the build is for.
 */
export function offlineFiles(): Plugin {
  let config: ResolvedConfig;
  return {
    name: "offline-files",
    apply: "build",
    configResolved(resolved) {
      config = resolved;
    },
    writeBundle: {
      // Runs after all plugins that write files.
      order: "post",
      sequential: true,
      async handler({ dir = config.build.outDir }, bundle) {
        const worker = await buildWorker(config.root);
        const published = (await readdir(dir, { recursive: true, withFileTypes: true }))
          .filter((entry) => entry.isFile())
          .map((entry) => join(entry.parentPath, entry.name).slice(dir.length))
          .filter((file) => !file.startsWith("/.vite/"))
          .sort();
        const revisions = new Map<string, string>();
        for (const file of published) revisions.set(file, sha256(await readFile(dir + file)));
        const token = sha256(JSON.stringify([...revisions, worker])).slice(0, 12);

        const graph = createFileGraph(this, bundle);
        const apiOf = (plugin: string) => config.plugins.find(({ name }) => name === plugin)!.api;
        const art = apiOf("art") as ArtApi;
        const sounds = await (apiOf("sounds") as SoundsApi).common();
        const pack = await packOf(config.root, token, { graph, revisions, art, sounds });
        const page = await readFile(join(dir, "index.html"), "utf8");
        const { version } = JSON.parse(await readFile(join(config.root, "package.json"), "utf8"));
        // Not part of the id: the same files are the same build, whenever they are built.
        const builtAt = new Date().toISOString().replace(/\D/g, "").slice(0, "yyyyMMddHHmm".length);
        const files = {
          "index.html": page.replace(PLACEHOLDER, token).replace(TIME_PLACEHOLDER, builtAt),
          "sw.js": worker.replace(PLACEHOLDER, token),
          "solo-packs.json": JSON.stringify(pack),
          "version.json": JSON.stringify({
            build: token,
            version,
          }),
          // Read when this build is published as an update for Android phones.
          "android-bundle.json": JSON.stringify({
            channel: config.env.VITE_ANDROID_CHANNEL || "direct",
            minNativeVersion: Number.parseInt(version, 10),
          }),
        };
        for (const [name, text] of Object.entries(files)) await writeFile(join(dir, name), text);
      },
    },
  };
}

const sha256 = (content: string | Buffer) => createHash("sha256").update(content).digest("hex");

interface Published {
  graph: FileGraph;
  /** SHA-256 of every file of the build. */
  revisions: ReadonlyMap<string, string>;
  art: ArtApi;
  /**
   * Addresses of the sounds that all games share, by file name. The games' own copies are never
   * requested.
   */
  sounds: ReadonlyMap<string, string>;
}

async function packOf(
  root: string,
  token: string,
  { graph, revisions, art, sounds }: Published,
): Promise<Pack> {
  // `index.html` still changes, because the build id is written into it.
  const stable = [...revisions.keys()].filter((file) => !/^\/(assets\/|index\.html$)/.test(file));
  const start = graph.reachedFrom([join(root, "src/app/main.ts")], isKept);
  const shell = ["/", "/index.html", ...graph.entries, ...graph.filesOf(start)].filter(
    (file) => !RARE_LETTERS.test(file),
  );
  const startPictures = await picturesIn(start, art);

  const gamePictures = [...(await art.pictures("games"))];
  async function playable(gameId: string, files: string[]): Promise<string[]> {
    const own = files.map((file) => join(root, "src/games", gameId, `${file}.ts`));
    if (!own.every(graph.has)) return [];
    const modules = graph.reachedFrom(own, isKept);
    const shown = gamePictures.filter(([name]) => name.startsWith(`${gameId}/`) && !isLesson(name));
    return [
      ...new Set([
        ...shell,
        ...startPictures,
        ...graph.filesOf(modules),
        ...(await picturesIn(modules, art)),
        ...shown.map(([, address]) => address),
        ...sounds.values(),
        ...stable.filter(
          (file) => file.startsWith(`/game-assets/${gameId}/`) && !sounds.has(basename(file)),
        ),
      ]),
    ];
  }
  const gameIds = [...new Set(gamePictures.map(([name]) => name.split("/", 1)[0]!))];
  async function packs(files: string[]): Promise<Record<string, string[]>> {
    const all = await Promise.all(
      gameIds.map(async (id) => [id, await playable(id, files)] as const),
    );
    return Object.fromEntries(all.filter(([, pack]) => pack.length > 0));
  }
  const games = await packs(["package", "solo"]);
  const bots = await packs(["package", "rules", "bot"]);

  const lessons = Object.keys({ ...games, ...bots }).map((id) => {
    const own = gamePictures.filter(([name]) => name.startsWith(`${id}/`) && isLesson(name));
    return [id, own.map(([, address]) => address)] as const;
  });
  const unwanted = new Set([
    ...[...Object.values(games), ...Object.values(bots)].flat(),
    ...filesOfAndroid(root, graph),
  ]);
  const code = [...revisions.keys()].filter((file) => /^\/assets\/.*\.(js|css)$/.test(file));
  return {
    build: token,
    shell,
    games,
    bots,
    // With the rest of the code cached, an open page keeps working after a release deletes its
    // files.
    extras: [
      ...code.filter((file) => !unwanted.has(file)),
      ...stable.filter((file) => /^\/(icons|brand\/tarnivo-header)/.test(file)),
      ...(await art.pictures("kit")).values(),
    ],
    downloads: Object.fromEntries(lessons.filter(([, files]) => files.length > 0)),
    revisions: Object.fromEntries(stable.map((file) => [file, revisions.get(file)!])),
  };
}

/** Files that only the Android application requests. */
function filesOfAndroid(root: string, graph: FileGraph): string[] {
  const android = new Set<string>();
  const modules = graph.reachedFrom([join(root, "src/app/main.ts")], (_, imported) => {
    if (!OF_ANDROID.test(imported)) return true;
    android.add(imported);
    return false;
  });
  const ofBrowsers = new Set(graph.filesOf(modules));
  const files = graph.filesOf(graph.reachedFrom([...android], () => true));
  return files.filter((file) => !ofBrowsers.has(file));
}

const isLesson = (picture: string) => picture.includes("/guide/");

/**
 * Pictures that these modules import. The complete sets are skipped: each screen shows only a few
 * pictures of the kit, with icons as a fallback, and pictures of games are added with each game.
 */
async function picturesIn(modules: readonly string[], art: ArtApi): Promise<string[]> {
  const named = modules
    .filter((id) => id.startsWith(PICTURES))
    .map((id) => id.slice(PICTURES.length))
    .filter((wanted) => wanted !== "kit" && wanted !== "games");
  const found = await Promise.all(named.map((wanted) => art.pictures(wanted)));
  return found.flatMap((pictures) => [...pictures.values()]);
}

/**
 * Built as a single file, because browsers start a service worker without a page and compare it
 * byte by byte.
 */
async function buildWorker(root: string): Promise<string> {
  const { APP_ROUTES } = await tsImport("../src/catalog/appRoutes.ts", import.meta.url);
  const built = await build({
    root,
    configFile: false,
    logLevel: "warn",
    define: { __APP_ROUTES__: JSON.stringify(APP_ROUTES) },
    build: {
      write: false,
      target: OLDEST_BROWSERS,
      copyPublicDir: false,
      rolldownOptions: { input: join(root, WORKER), output: { format: "iife" } },
    },
  });
  return (built as Rolldown.RolldownOutput).output[0].code;
}
