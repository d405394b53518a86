import { existsSync, readdirSync } from "node:fs";
import { join } from "node:path";
import type { Plugin } from "vite";

const MODULE = "\0virtual:game-files";
const FILES = ["package", "rules", "bot", "solo", "practice"];

/**
 * Provides `virtual:game-files`, a short list of which games have which files. The first screen
 * needs only this, so the paths of the files are loaded later.
 */
export function gameFiles(): Plugin {
  let games: string;
  return {
    name: "game-files",
    configResolved({ root }) {
      games = join(root, "src/games");
    },
    resolveId: { filter: { id: /^virtual:game-files$/ }, handler: () => MODULE },
    load: {
      filter: { id: /^\0virtual:game-files$/ },
      handler() {
        const ids = readdirSync(games);
        const having = (file: string) =>
          ids.filter((id) => existsSync(join(games, id, `${file}.ts`)));
        const table = Object.fromEntries(FILES.map((file) => [file, having(file)]));
        return `export default ${JSON.stringify(table)}`;
      },
    },
    configureServer({ watcher, moduleGraph }) {
      const forget = (path: string) => {
        const known = path.startsWith(games) && moduleGraph.getModuleById(MODULE);
        if (known) moduleGraph.invalidateModule(known);
      };
      watcher.on("add", forget).on("unlink", forget);
    },
  };
}
