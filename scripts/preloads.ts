import type { BuildOptions, Plugin, Rolldown } from "vite";

/** The chunk `play` requests these itself whenever it loads a game. */
const TABLE_CHUNKS = ["engine", "table", "tableShared"];

/**
 * Loaded in the background, so they need no preloading. `android` is one of them because the
 * application has all files on the phone.
 */
const BACKGROUND_CHUNKS = [
  "GameProgressSync",
  "PartyFollower",
  "PendingFollower",
  "PushFollower",
  "android",
  "crashReports",
  "firstTouchReport",
  "guestFunnel",
  "journey",
  "noteArrival",
  "presence",
  "start",
];

/** Set once the build has generated its files. */
let built: Rolldown.OutputBundle = {};

/**
 * Reads the generated files for `modulePreload`. Fails when a file named above no longer exists, or
 * when two files import each other, because they would run in the wrong order.
 */
export function fileImports(named = ["play", ...TABLE_CHUNKS, ...BACKGROUND_CHUNKS]): Plugin {
  return {
    name: "file-imports",
    generateBundle(_, bundle) {
      built = bundle;
      const names = new Set(Object.keys(bundle).map(nameOf));
      const gone = named.filter((name) => !names.has(name));
      if (gone.length > 0)
        this.error(`scripts/preloads.ts names files that the build lacks: ${gone.join(", ")}`);
      const cycle = findCycle(bundle);
      if (cycle) this.error(`Built files import each other in a cycle: ${cycle.join(" → ")}`);
    },
  };
}

/**
 * Chooses the files to preload with a dynamic import, so that the browser needn't discover them one
 * after the other. Each name adds bytes to the importing file. So files that are already loaded are
 * left out, and so is the imported file itself, unless it would have to wait for its styles.
 */
export const modulePreload: BuildOptions["modulePreload"] = {
  // Browsers without support for it fetch the files as plain scripts, so no polyfill is needed.
  polyfill: false,
  resolveDependencies(file, files, { hostId, hostType }) {
    if (hostType === "html") return files;
    if (BACKGROUND_CHUNKS.includes(nameOf(file))) return [];
    const entries = Object.values(built).filter((each) => each.type === "chunk" && each.isEntry);
    const there = filesWith([hostId, ...entries.map(({ fileName }) => fileName)]);
    const alsoAsked = nameOf(hostId) === "play" ? TABLE_CHUNKS : [];
    const coming = files.filter((each) => !there.has(each) && !alsoAsked.includes(nameOf(each)));
    const hasStyles = coming.some((each) => stylesOf(each).some((sheet) => !there.has(sheet)));
    return hasStyles ? coming : coming.filter((each) => each !== file);
  },
};

function nameOf(path: string): string {
  const file = built[path];
  return file?.type === "chunk" ? file.name : "";
}

/** These files and all that they import, with their styles. */
function filesWith(names: readonly string[]): ReadonlySet<string> {
  const all = new Set(names);
  for (const name of all) {
    const file = built[name];
    if (file?.type !== "chunk") continue;
    for (const other of [...file.imports, ...stylesOf(name)]) all.add(other);
  }
  return all;
}

function stylesOf(name: string): string[] {
  const file = built[name];
  return file?.type === "chunk" ? [...(file.viteMetadata?.importedCss ?? [])] : [];
}

/** Returns the files of an import cycle in import order, with the first one repeated at the end. */
function findCycle(bundle: Rolldown.OutputBundle): string[] | null {
  const passed = new Set<string>();
  function follow(file: string, way: string[]): string[] | null {
    if (way.includes(file)) return [...way.slice(way.indexOf(file)), file];
    if (passed.has(file)) return null;
    passed.add(file);
    const chunk = bundle[file];
    const imports = chunk?.type === "chunk" ? chunk.imports : [];
    for (const other of imports) {
      const cycle = follow(other, [...way, file]);
      if (cycle) return cycle;
    }
    return null;
  }
  for (const file of Object.keys(bundle)) {
    const cycle = follow(file, []);
    if (cycle) return cycle;
  }
  return null;
}
