import { createHash } from "node:crypto";
import { readdir, readFile, writeFile } from "node:fs/promises";
import { join } from "node:path";
import { tsImport } from "tsx/esm/api";
import { build, type Plugin, type ResolvedConfig, type Rolldown } from "vite";
import type { ArtApi } from "../art/plugin.ts";
import type { Pack } from "../src/offline/worker/builds.ts";
import { createFileGraph, type FileGraph } from "./fileGraph.ts";

const PLACEHOLDER = "__QEB_BUILD_ID__";
const WORKER = "src/offline/worker/worker.ts";

/** The screens that open without a network; what they fetch later comes with them. */
const SCREENS = [
  "src/app/main.tsx",
  "src/app/App.tsx",
  "src/app/boot/crashReports.ts",
  "src/app/frame/TabBar.tsx",
  "src/catalog/botModules.ts",
  "src/catalog/gameModules.ts",
  "src/catalog/soloModules.ts",
  "src/home/HomeNews.tsx",
  "src/i18n/englishTexts.ts",
  "src/library/device/DevicePickerSheet.tsx",
  "src/library/list/GamesTab.tsx",
  "src/library/list/RecentOrder.tsx",
  "src/library/list/RefineSheet.tsx",
  "src/match/screen/GameBotRoute.tsx",
  "src/match/screen/GameLocalRoute.tsx",
  "src/match/solo/GameSoloRoute.tsx",
  "src/offline/start.ts",
];
/** What is written there, in both languages. */
const TEXTS = [
  "common",
  "events",
  "gameCards",
  "games",
  "handoff",
  "home",
  "homeFirst",
  "match",
  "matchSheets",
  "navigation",
  "play",
  "refine",
  "solo",
  "tables",
];
/** Pictures of seats, results, messages and ways to play, of the tabs, and of a lost connection. */
const SIGNS =
  /^(category|menu|mode|queue|result|toast)\/|^nav\/(home|dice)$|^screen\/(connection|try-again)$/;
/** The letters that only names of players may have. */
const RARE = /-others-[^/]*\.woff2$/;
/** Only code of tables brings along what it fetches later: the rest would bring every screen. */
const FETCHES_LATER = /\/src\/(match|runtime|ui)\//;

/**
 * Ends a build: names it after the content of all its files, and writes what the offline worker needs:
 * itself (`/sw.js`), the list of files that each game takes (`/solo-packs.json`), and the name of the
 * newest build (`/version.json`).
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
      // All other files must be there.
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
        const art = config.plugins.find(({ name }) => name === "art")!.api as ArtApi;
        const pack = packOf(config.root, token, {
          graph,
          revisions,
          pictures: await art.pictures("games"),
          signs: [...(await art.pictures("kit"))].filter(([name]) => SIGNS.test(name)),
        });
        const page = await readFile(join(dir, "index.html"), "utf8");
        const { version } = JSON.parse(await readFile(join(config.root, "package.json"), "utf8"));
        const files = {
          "index.html": page.replace(PLACEHOLDER, token),
          "sw.js": worker.replace(PLACEHOLDER, token),
          "solo-packs.json": JSON.stringify(pack),
          "version.json": JSON.stringify({
            build: token,
            version,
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
  revisions: ReadonlyMap<string, string>;
  /** The pictures of all games, by `<game>/<name>`. */
  pictures: ReadonlyMap<string, string>;
  /** The pictures that tables show, whatever is played at them. */
  signs: readonly (readonly [name: string, address: string])[];
}

function packOf(
  root: string,
  token: string,
  { graph, revisions, pictures, signs }: Published,
): Pack {
  const texts = TEXTS.flatMap((name) => [`${name}.fa.ts`, `${name}.en.ts`]);
  const shell = [
    "/",
    ...graph.entries,
    ...graph.filesOf(
      [...SCREENS, ...texts.map((file) => `src/i18n/texts/${file}`)].map((file) =>
        join(root, file),
      ),
      (module) => FETCHES_LATER.test(module),
    ),
  ].filter((file) => !RARE.test(file));
  const stable = [...revisions.keys()].filter((file) => !file.startsWith("/assets/"));
  const playable = (gameId: string, modules: string[]) => {
    const own = modules.map((module) => join(root, "src/games", gameId, `${module}.ts`));
    if (!own.every(graph.has)) return [];
    const files = graph.filesOf(own, (module) => /\/src\/(games|runtime)\//.test(module));
    const shown = ["icon", "banner", "loading", "background"].flatMap(
      (kind) => pictures.get(`${gameId}/${kind}`) ?? [],
    );
    const assets = stable.filter((file) => file.startsWith(`/game-assets/${gameId}/`));
    return [...new Set([...shell, ...files, ...shown, ...assets])];
  };
  const gameIds = [...new Set([...pictures.keys()].map((name) => name.split("/", 1)[0]!))];
  const packs = (modules: string[]) =>
    Object.fromEntries(
      gameIds
        .map((id) => [id, playable(id, modules)] as const)
        .filter(([, files]) => files.length > 0),
    );
  const games = packs(["package", "solo"]);
  const bots = packs(["package", "rules", "bot"]);
  /** The pictures of the lessons. */
  const downloads = Object.keys({ ...games, ...bots }).map((id) => [
    id,
    [...pictures].filter(([name]) => name.startsWith(`${id}/guide/`)).map(([, address]) => address),
  ]);
  return {
    build: token,
    shell,
    games,
    bots,
    extras: [
      ...stable.filter((file) => /^\/(icons|brand\/tarnivo-header)/.test(file)),
      ...signs.map(([, address]) => address),
    ],
    downloads: Object.fromEntries(downloads.filter(([, files]) => files!.length > 0)),
    revisions: Object.fromEntries(stable.map((file) => [file, revisions.get(file)!])),
  };
}

/** The worker is one file: browsers start it without a page, and compare it byte by byte. */
async function buildWorker(root: string): Promise<string> {
  const { DOCUMENT_ROUTES, paths, routePatterns } = await tsImport(
    "../src/catalog/paths.ts",
    import.meta.url,
  );
  const exact = Object.values({ ...paths, ...DOCUMENT_ROUTES }).filter(
    (path): path is string => typeof path === "string" && !path.includes("?"),
  );
  const routes = [...exact, ...(Object.values(routePatterns) as string[])];
  const built = await build({
    root,
    configFile: false,
    logLevel: "warn",
    define: {
      __APP_ROUTES__: JSON.stringify(routes.map((route) => `^${route.replace(/:\w+/g, "[^/]+")}$`)),
    },
    build: {
      write: false,
      target: "es2022",
      copyPublicDir: false,
      rolldownOptions: { input: join(root, WORKER), output: { format: "iife" } },
    },
  });
  return (built as Rolldown.RolldownOutput).output[0].code;
}
