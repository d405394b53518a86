import type { BuildOptions, Plugin, Rolldown } from "vite";

/** Whoever asks `play` for a game asks for the table too. */
const AT_TABLES = ["engine", "table", "tableShared"];

/** What nobody waits for fetches what it needs by itself; the Android application has all files at hand. */
const UNHURRIED = [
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

/** The files of the build, from when they are known. */
let built: Rolldown.OutputBundle = {};

/**
 * Gets to know the files of the build. It fails when one that is named above has gone, and when two import each
 * other: they would start in the wrong order.
 */
export function fileImports(named = ["play", ...AT_TABLES, ...UNHURRIED]): Plugin {
  return {
    name: "file-imports",
    generateBundle(_, bundle) {
      built = bundle;
      const names = new Set(Object.keys(bundle).map(nameOf));
      const gone = named.filter((name) => !names.has(name));
      if (gone.length > 0)
        this.error(`scripts/preloads.ts names files that the build lacks: ${gone.join(", ")}`);
      const circle = findCircle(bundle);
      if (circle) this.error(`Built files import each other in a circle: ${circle.join(" → ")}`);
    },
  };
}

/**
 * What is fetched together with a file that code asks for, so that the browser need not find it out step by
 * step. Each name costs the asking file some bytes: what is there already is left out, and so is the file
 * itself, unless it would wait for its styles.
 */
export const modulePreload: BuildOptions["modulePreload"] = {
  // Older browsers fetch such files ahead as plain scripts, which needs no code of ours.
  polyfill: false,
  resolveDependencies(file, files, { hostId, hostType }) {
    if (hostType === "html") return files;
    if (UNHURRIED.includes(nameOf(file))) return [];
    const entries = Object.values(built).filter((each) => each.type === "chunk" && each.isEntry);
    const there = filesWith([hostId, ...entries.map(({ fileName }) => fileName)]);
    const alsoAsked = nameOf(hostId) === "play" ? AT_TABLES : [];
    const coming = files.filter((each) => !there.has(each) && !alsoAsked.includes(nameOf(each)));
    const hasStyles = coming.some((each) => stylesOf(each).some((sheet) => !there.has(sheet)));
    return hasStyles ? coming : coming.filter((each) => each !== file);
  },
};

function nameOf(path: string): string {
  const file = built[path];
  return file?.type === "chunk" ? file.name : "";
}

/** All that these import, themselves and their styles included. */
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

/** The files of a circle in the order in which they import each other, beginning and ending with the same one. */
function findCircle(bundle: Rolldown.OutputBundle): string[] | null {
  const passed = new Set<string>();
  function follow(file: string, way: string[]): string[] | null {
    if (way.includes(file)) return [...way.slice(way.indexOf(file)), file];
    if (passed.has(file)) return null;
    passed.add(file);
    const chunk = bundle[file];
    const imports = chunk?.type === "chunk" ? chunk.imports : [];
    for (const other of imports) {
      const circle = follow(other, [...way, file]);
      if (circle) return circle;
    }
    return null;
  }
  for (const file of Object.keys(bundle)) {
    const circle = follow(file, []);
    if (circle) return circle;
  }
  return null;
}
