import { existsSync, readdirSync } from "node:fs";
import { join } from "node:path";
import type { Plugin } from "vite";

const MODULE = "\0virtual:game-files";
const FILES = ["package", "rules", "bot", "solo", "practice"];

/**
 * Tells which games have which files: `virtual:game-files`. The first screen needs to know no more,
 * so the addresses of some two hundred files come later.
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
