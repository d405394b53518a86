import type { Plugin } from "vite";

/** Skips text modules, which contain nothing to compile. */
const OF_GAMES = /\/src\/games\/(?!.*texts)/i;

/**
 * Makes browsers compile all functions of a game's code during the download, off the main thread.
 * Otherwise each one is compiled at its first call, for example when a player first aims.
 */
export function compileAhead(): Plugin {
  return {
    name: "compile-ahead",
    generateBundle: {
      // Browsers only read the hint at the top of a file.
      order: "post",
      handler(_, bundle) {
        for (const file of Object.values(bundle)) {
          if (file.type === "chunk" && file.moduleIds.some((id) => OF_GAMES.test(id))) {
            file.code = `//# allFunctionsCalledOnLoad\n${file.code}`;
          }
        }
      },
    },
  };
}
