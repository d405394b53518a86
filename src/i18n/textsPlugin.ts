import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import type { Plugin } from "vite";

const MODULE = "virtual:texts/";

const isLesson = (file: string) => /^hubs[\\/]\w+Hub\./.test(file);

/**
 * The files in each list of downloads. Persian start texts are missing, because they are in the
 * entry module.
 */
const LISTS: Record<string, (file: string) => boolean> = {
  persian: (file) => /(?<!\.start)\.fa\.ts$/.test(file) && !isLesson(file),
  english: (file) => file.endsWith(".en.ts") && !isLesson(file),
  lessons: isLesson,
};

/** Returns `online.fa` for both `online.fa.ts` and `match.online.fa.ts`. */
export function downloadOf(file: string): string {
  return file
    .split(/[\\/.]/)
    .slice(-3, -1)
    .join(".");
}

/**
 * Bundles text files into downloads. `virtual:texts/online.fa.ts` is one download, and
 * `virtual:texts/persian` has the loaders of all Persian ones.
 */
export function textDownloads(): Plugin {
  let folder: string;
  return {
    name: "text-downloads",
    configResolved({ root }) {
      folder = join(root, "src/i18n/texts");
    },
    resolveId: { filter: { id: /^virtual:texts\// }, handler: (id) => id },
    load: {
      filter: { id: /^virtual:texts\// },
      handler(id) {
        const name = id.slice(MODULE.length).replace(/\.ts$/, "");
        const files = readdirSync(folder, { recursive: true, encoding: "utf8" }).sort();
        const isListed = LISTS[name];
        if (isListed) {
          const downloads = new Set(files.filter(isListed).map(downloadOf));
          const loaders = [...downloads].map(
            (each) => `"${each}": () => import("${MODULE}${each}.ts")`,
          );
          return `export default { ${loaders.join(", ")} }`;
        }
        const own = files.filter((file) => file.endsWith(".ts") && downloadOf(file) === name);
        if (own.length === 0) throw new Error(`There are no texts named ${name}`);
        return `export default {${own.map((file) => textsIn(join(folder, file))).join("")}}`;
      },
    },
    configureServer({ watcher, moduleGraph, ws }) {
      const reload = (path: string) => {
        if (!path.startsWith(folder)) return;
        for (const [id, module] of moduleGraph.idToModuleMap) {
          if (id.startsWith(MODULE)) moduleGraph.invalidateModule(module);
        }
        ws.send({ type: "full-reload" });
      };
      watcher.on("add", reload).on("change", reload).on("unlink", reload);
    },
  };
}

/** Returns the source between the outermost braces. */
function textsIn(path: string): string {
  const source = readFileSync(path, "utf8");
  const [, texts] = /^export default \{\n(.*,\n)\};\n$/s.exec(source) ?? [];
  if (!texts) throw new Error(`${path} holds more than texts`);
  return texts;
}
